/*
 * Shows a company's service catalogue with its totals and at most one form, for a new service or
 * an existing one. The catalogue is read under one cache key, and the list and the totals are
 * worked out from it on each render. Pressing a button sets the opening state, which mounts the
 * editor; a save puts the result into the cached list, closes that form and then reloads. Deleting
 * asks first and closes the form if it showed the deleted service. What the catalogue held before
 * a lost save is kept here, because it must outlive the form.
 */
import {useState} from 'react'
import {ActivityIndicator, StyleSheet, Text, View} from 'react-native'
import {askFirst} from '../../../ui/askFirst'
import {CustomButton} from '../../../ui/CustomButton'
import {
  useServerChange,
  useServerData,
  useServerReload,
  useShowSaved,
  useTellUser,
} from '../../../ui/console/serverData'
import {useTellFailure} from '../../../ui/console/useTellFailure'
import {useMeantPress} from '../../../ui/useMeantPress'
import {PanelCard} from '../../PanelCard'
import {usePanel, usePanelStyles} from '../../panelContext'
import {type CompanyService, deleteCompanyService, fetchCompanyServiceCatalog} from '../companyServices'
import {DEFAULT_ALLOWED_SCREENS, MAX_ALLOWED_SCREENS} from '../screenLimits'
import {ServiceEditor} from './ServiceEditor'
import {ServiceList} from './ServiceList'

/** One opening of the form, with null for a new service. A save that comes back late closes no other one. */
type Opening = {service: CompanyService | null; count: number}

/**
 * Used for the alert and also in place of the list when there is nothing to show.
 */
const UNREADABLE = 'No se pudieron cargar los servicios'
const UNREMOVABLE = 'No se pudo eliminar'

/** What the company sells. The screens of its subscribers follow from it. */
export function PanelServiciosSection() {
  const styles = usePanelStyles()
  const {company} = usePanel()
  // A token of nothing but spaces trims to an empty string, and “||” then moves on to the client
  // key, where “??” would have kept the blank. With neither, the key is empty and the catalogue
  // isn't fetched.
  const companyKey = company.companyToken?.trim() || company.clientKey?.trim() || ''
  // Inactive services are read too, so they stay in the list and can be edited. The same
  // ['services', 'all'] is used when a saved service is put into the cache; if the two differed,
  // the save wouldn't show before the reload.
  const catalog = useServerData(
    companyKey,
    ['services', 'all'],
    () => fetchCompanyServiceCatalog(companyKey, {includeInactive: true}),
    {isEnabled: companyKey !== ''},
  )
  useTellFailure(catalog, 'companyServiceCatalog', UNREADABLE)
  const reload = useServerReload(companyKey)
  const showSaved = useShowSaved(companyKey)
  // removeService rejects when the server answers false, so a refusal reaches the failure branch
  // in handleDelete.
  const deletion = useServerChange(companyKey, removeService, ['services'])
  const {tellFailure} = useTellUser()
  // Null means that no form is open, while an opening whose service is null is the form for a new
  // one.
  const [opening, setOpening] = useState<Opening | null>(null)
  // Here, since the form may be closed and opened again before the next try.
  const [beforeLost, setBeforeLost] = useState<readonly CompanyService[]>()

  // Before the first answer there is no data, and the empty list keeps the sums below working.
  const {data: services = [], isFetching} = catalog
  const active = services.filter(({activo}) => activo)
  const reach = active.reduce((sum, {screensPerService}) => sum + (Number(screensPerService) || 0), 0)
  // Must compare with null strictly: with no form open the left side is undefined, which “== null”
  // would take for an open new form.
  const isNewOpen = opening?.service === null
  // The count is the editor's key, so opening a form over another one mounts a fresh editor
  // instead of keeping what was typed. Going from the second opening to a third changes the key
  // from 2 to 3. After a close it starts at 1 again, which is harmless as the old editor is gone
  // by then.
  const open = (service: CompanyService | null) =>
    setOpening(now => ({service, count: (now?.count ?? 0) + 1}))
  const {isMeant, noteMove} = useMeantPress()
  // A second press would hide the form that the first one opened.
  const toggleNew = () => {
    // Also taken while an existing service is being edited: the form then changes to a new one
    // instead of closing. The move is noted so that isMeant can judge the press that follows.
    if (!isNewOpen) {
      noteMove()
      open(null)
    } else if (isMeant()) setOpening(null)
  }
  // Compares the object and not its count, since counts start again after a close. A late save
  // whose form was replaced in the meantime finds another object and leaves it open.
  const close = (closed: Opening) => setOpening(now => (now === closed ? null : now))

  // Nothing is sent before the question is confirmed. The form is looked at when the answer comes,
  // not when the button was pressed, as another service may have been opened by then; with a
  // failure it stays open.
  const handleDelete = ({id, nombre}: CompanyService) =>
    askFirst('Eliminar servicio', `¿Desactivar «${nombre}» del catálogo?`, 'Eliminar', () => {
      deletion.send(id).then(
        () => setOpening(now => (now?.service?.id === id ? null : now)),
        error => tellFailure('deleteCompanyService', error, UNREMOVABLE),
      )
    })

  // A list that is already there stays visible during a refresh, and also if that refresh fails.
  // Without one, fetching is looked at before the error, so a retry shows the spinner and not the
  // old failure, and “no services” appears only when neither applies.
  return (
    <>
      <View style={own.intro}>
        <Text role="heading" style={own.introTitle}>
          Cómo funcionan las pantallas
        </Text>
        <Text style={own.introText}>
          Cada servicio aporta pantallas por afiliación (por defecto {DEFAULT_ALLOWED_SCREENS}). La suma por
          cliente tiene un máximo de {MAX_ALLOWED_SCREENS} pantallas. El CRM envía{' '}
          <Text style={own.bold}>service_name</Text> y <Text style={own.bold}>service_quantity</Text> en el
          webhook. Puede ajustar el límite manual en Gestión de usuarios.
        </Text>
      </View>

      <PanelCard
        title={`Catálogo de servicios (${services.length})`}
        help="Servicios que vende su empresa. Se usan para calcular pantallas TV y para la integración CRM/API."
      >
        <View style={own.toolbar}>
          <View style={[styles.dashboardChip, styles.dashboardChipOk]}>
            <Text style={[styles.dashboardChipText, styles.dashboardChipTextOk]}>
              {active.length} activo{active.length === 1 ? '' : 's'}
            </Text>
          </View>
          <View style={styles.dashboardChip}>
            <Text style={styles.dashboardChipText}>Hasta {reach} pant./cliente (1 de cada servicio)</Text>
          </View>
          <View style={own.buttons}>
            <CustomButton
              title={isFetching ? 'Actualizando…' : 'Actualizar'}
              disabled={isFetching}
              onPress={() => void catalog.refetch()}
            />
            <CustomButton
              variant="green"
              title={isNewOpen ? 'Ocultar formulario' : '+ Nuevo servicio'}
              onPress={toggleNew}
            />
          </View>
        </View>
        {services.length > 0 ? (
          <ServiceList
            services={services}
            editedId={opening?.service?.id}
            isDeleting={deletion.isChanging}
            onEdit={open}
            onDelete={handleDelete}
          />
        ) : (
          <View style={own.empty}>
            {isFetching ? (
              <>
                <ActivityIndicator color="#64748b" />
                <Text style={styles.emptyText}>Cargando catálogo…</Text>
              </>
            ) : catalog.isError ? (
              <Text style={styles.emptyText}>{UNREADABLE}</Text>
            ) : (
              <>
                <Text style={own.emptyTitle}>No hay servicios registrados</Text>
                <Text style={[styles.emptyText, own.centered]}>
                  Cree IPTV, Internet u otros servicios que ofrezca su empresa.
                </Text>
                {/* Pressed in place of "Crear servicio" it must not empty the form. */}
                <CustomButton title="Crear primer servicio" onPress={() => isNewOpen || open(null)} />
              </>
            )}
          </View>
        )}
      </PanelCard>

      {opening && (
        <ServiceEditor
          key={opening.count}
          companyKey={companyKey}
          service={opening.service}
          before={beforeLost}
          onLost={() => setBeforeLost(now => now ?? catalog.data)}
          onSaved={saved => {
            // While saves keep getting lost, onLost holds on to the list from before the first of
            // them, since a later list may already contain the service that was made. A save that
            // succeeds ends this, and the next loss starts from the list of its own time.
            setBeforeLost(undefined)
            // Whoever opens it again at once finds it as it was saved.
            showSaved<CompanyService[]>(['services', 'all'], known =>
              known.map(service => (service.id === saved.id ? saved : service)),
            )
            // Comes after the cached list was changed, so a form opened from now on starts from
            // the saved values. The replacement goes by id, so a service that is new to the list
            // isn't added by it and shows up with the reload.
            close(opening)
            // Not waited for: the form is closed already, and the list catches up when the answer
            // arrives.
            void reload('services')
          }}
          onClose={() => close(opening)}
        />
      )}
    </>
  )
}

/**
 * Turns an answer of false into a rejection; otherwise a service that the server kept would count
 * as deleted, and its form would close.
 */
async function removeService(id: number) {
  if (!(await deleteCompanyService(id))) throw new Error(UNREMOVABLE)
}

/**
 * The buttons grow to fill what is left of the toolbar's row, which lets flex-end push them to its
 * right edge; where the row is too narrow they wrap below the chips.
 */
const own = StyleSheet.create({
  intro: {
    gap: 4,
    marginBottom: 16,
    padding: 14,
    borderRadius: 10,
    borderWidth: 1,
    borderColor: '#bfdbfe',
    backgroundColor: '#eff6ff',
  },
  introTitle: {color: '#1e3a8a', fontSize: 15, fontWeight: '700'},
  introText: {color: '#1e40af', fontSize: 14, lineHeight: 21},
  bold: {fontWeight: '700'},
  toolbar: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10, marginBottom: 14},
  buttons: {flexGrow: 1, flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: 10},
  empty: {alignItems: 'center', gap: 10, padding: 24},
  centered: {textAlign: 'center'},
  emptyTitle: {color: '#0f172a', fontSize: 15, fontWeight: '700'},
})
