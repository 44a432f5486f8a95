import {useEffect, useState} from 'react'
import {ActivityIndicator, Text, View} from 'react-native'
import {log} from '../../config/log'
import {fetchClientAuthConfig, setClientAuthConfig} from '../../panel/accessMode'
import {ApiCrmWizard} from '../../panel/crm/ApiCrmWizard'
import {appAlert} from '../../ui/appAlert'
import {CustomButton} from '../../ui/CustomButton'
import {ConsoleSheet} from '../../ui/console/ConsoleSheet'
import {FormMenu} from '../../ui/console/FormMenu'
import {useServerChange, useTellUser} from '../../ui/console/serverData'
import {useIsHere} from '../../ui/console/useIsHere'
import {SectionCard} from '../../ui/SectionCard'
import {type Client, fetchClientById, syncTvSources, updateClient} from '../api/companies'
import {styles} from '../developerTheme'
import {
  accessNames,
  buildAuthConfig,
  buildClientChange,
  checkCompanyValues,
  hasAccessChange,
  listEditClientSections,
  readAccessValues,
  readCompanyValues,
} from './companyEditor'
import type {CompanyValues} from './companyForm.types'
import {FieldGroups} from './FieldGroups'

type CompanyEditorProps = {
  id: number
  onClose: () => void
  /** Leads to the company's lists of addresses. */
  onOpenAccess: (clientKey: string) => void
}

type Edited = {company: Client; before: CompanyValues; values: CompanyValues}

/** Changes one company: only what was changed is sent. */
export function CompanyEditor({id, onClose, onOpenAccess}: CompanyEditorProps) {
  const [edited, setEdited] = useState<Edited | null>(null)
  const [isAccessKnown, setIsAccessKnown] = useState(false)
  const [section, setSection] = useState('empresa')

  // biome-ignore lint/correctness/useExhaustiveDependencies: a company is read once for each opening
  useEffect(() => {
    let isClosed = false
    const open = async () => {
      const company = await fetchClientById(id)
      if (!company) throw new Error('missing')
      if (isClosed) return
      const before = readCompanyValues(company)
      setEdited({company, before, values: before})

      // Without an answer no mode is marked, and none is sent unless one is chosen.
      const access = company.clientKey
        ? await fetchClientAuthConfig(company.clientKey).then(readAccessValues, () => null)
        : null
      if (isClosed) return
      if (access) setEdited(now => now && takeAccess(now, access))
      setIsAccessKnown(true)
    }
    open().catch(error => {
      if (isClosed) return
      log.error('openEditClient error', error)
      appAlert('Error', 'No se pudo abrir la edicion')
      onClose()
    })
    return () => {
      isClosed = true
    }
  }, [id])

  const {tell, tellFailure} = useTellUser()
  const isHere = useIsHere()
  const save = useServerChange('', saveCompany, ['companies', 'statistics'])
  const sync = useServerChange('', syncTvSources)

  if (!edited) {
    return (
      <ConsoleSheet trail={['Developer', 'Editar empresa']} onClose={onClose}>
        <ActivityIndicator size="large" color="#0f766e" />
      </ConsoleSheet>
    )
  }

  const {company, before, values} = edited
  const clientKey = company.clientKey?.trim() ?? ''
  const hadPanelUser = before.panelUsername.trim() !== ''
  const sections = listEditClientSections(hadPanelUser)
  const change = (changed: Partial<CompanyValues>) => {
    // The window closes with the answer: what was typed meanwhile would go without a word.
    if (save.isPending) return
    setEdited(now => now && {...now, values: {...now.values, ...changed}})
  }

  const press = () => {
    const problem = checkCompanyValues(values, hadPanelUser)
    if (problem) return appAlert('Panel', problem)
    save.send(edited).then(
      // Another company's window may be open by now.
      () => isHere() && onClose(),
      error => tellFailure('saveEditClient error', error, 'No se pudo guardar la empresa'),
    )
  }
  /** From the addresses that the server has, not from those just typed. */
  const synchronize = () =>
    sync.send(clientKey).then(
      ({message, channelCount}) => tell('IPTV / EPG', message || `Importados ${channelCount ?? 0} canales`),
      error => tellFailure('syncTvSourcesForEdit', error, 'Fallo la sincronización'),
    )
  const isBusy = !isAccessKnown || save.isPending

  return (
    <ConsoleSheet
      trail={['Developer', 'Editar empresa']}
      onClose={onClose}
      foot={
        <>
          <CustomButton title={isBusy ? '…' : 'Guardar'} variant="green" disabled={isBusy} onPress={press} />
          <CustomButton title="Cancelar" variant="purple" disabled={isBusy} onPress={onClose} />
        </>
      }
    >
      <SectionCard
        title={company.name || 'Empresa'}
        description={`Clave ${company.clientKey || '-'} · Token ${company.companyToken || '-'}`}
        help="Ajuste por secciones igual que en pre-registro."
      >
        <FormMenu label="Secciones de la empresa" sections={sections} open={section} onOpen={setSection}>
          <FieldGroups
            groups={sections.find(({key}) => key === section)?.groups ?? []}
            values={values}
            onChange={change}
          />
          {section === 'empresa' && (
            <Text style={[styles.lineMuted, {marginTop: 16}]}>
              Clave interna: {company.clientKey || '-'} · Token: {company.companyToken || '-'}
            </Text>
          )}
          {section === 'iptv' && (
            <View style={[styles.toolbarRow, {marginTop: 20}]}>
              <CustomButton
                title={sync.isPending ? 'Sincronizando…' : 'Sincronizar canales (IPTV / EPG)'}
                variant="green"
                disabled={sync.isPending}
                onPress={() => clientKey && void synchronize()}
              />
            </View>
          )}
          {section === 'seguridad' && (
            <View style={[styles.toolbarRow, {marginTop: 20}]}>
              <CustomButton
                title="Abrir pantalla IP / login y listas"
                variant="green"
                onPress={() => clientKey && onOpenAccess(clientKey)}
              />
            </View>
          )}
          {section === 'api_crm' && (
            <View style={{gap: 14}}>
              <Text role="heading" style={styles.groupHeading}>
                Integración API / CRM
              </Text>
              <ApiCrmWizard
                companyKey={company.companyToken || company.clientKey || ''}
                companyName={company.name}
                embedded
              />
            </View>
          )}
        </FormMenu>
      </SectionCard>
    </ConsoleSheet>
  )
}

/** Whoever chose a mode before the company's own was known keeps it. */
function takeAccess({company, before, values}: Edited, access: ReturnType<typeof readAccessValues>): Edited {
  const chosen = accessNames.filter(name => values[name] !== before[name]).map(name => [name, values[name]])
  return {
    company,
    before: {...before, ...access},
    values: {...values, ...access, ...Object.fromEntries(chosen)},
  }
}

async function saveCompany(edited: Edited) {
  const {company, before, values} = edited
  const change = buildClientChange(company.id, before, values)
  if (change) await updateClient(change)
  const clientKey = company.clientKey?.trim()
  if (!clientKey || !hasAccessChange(before, values)) return
  // It goes whole, and the company may have changed the rest since.
  const access = await fetchClientAuthConfig(clientKey).then(
    newest => takeAccess(edited, readAccessValues(newest)).values,
    () => values,
  )
  if (!(await setClientAuthConfig(buildAuthConfig(clientKey, access)))) {
    throw new Error('No se pudo guardar el modo de acceso')
  }
}
