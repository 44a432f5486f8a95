import {useState} from 'react'
import {ActivityIndicator, Text, View} from 'react-native'
import {log} from '../../config/log'
import {type ClientAuthConfig, fetchClientAuthConfig} from '../../panel/accessMode'
import {ApiCrmWizard} from '../../panel/crm/ApiCrmWizard'
import {appAlert} from '../../ui/appAlert'
import {CustomButton} from '../../ui/CustomButton'
import {ConsoleSheet} from '../../ui/console/ConsoleSheet'
import {FormMenu} from '../../ui/console/FormMenu'
import {
  CompanyWindow,
  useServerChange,
  useServerData,
  useShowSaved,
  useTellUser,
} from '../../ui/console/serverData'
import {useFailedReading} from '../../ui/console/useFailedReading'
import {useIsHere} from '../../ui/console/useIsHere'
import {SectionCard} from '../../ui/SectionCard'
import {type Client, fetchClientById, syncTvSources} from '../api/companies'
import {styles} from '../developerTheme'
import {
  checkCompanyValues,
  listEditClientSections,
  pickAccess,
  readAccessValues,
  readCompanyValues,
} from './companyEditor'
import type {CompanyValues} from './companyForm.types'
import {FieldGroups} from './FieldGroups'
import {saveCompany} from './saveCompany'

type CompanyEditorProps = {
  id: number
  onClose: () => void
  /** Leads to the company's lists of addresses. */
  onOpenAccess: (clientKey: string) => void
}

/** Changes one company: only what was changed is sent. */
export function CompanyEditor({id, onClose, onOpenAccess}: CompanyEditorProps) {
  const reading = useServerData('', editedKey(id), async () => {
    const answer = await fetchClientById(id)
    if (!answer) throw new Error('missing')
    return answer
  })
  // What an earlier visit read is too old; what was read last stays where it can't be read anew.
  const [company, setCompany] = useState<Client | null>(null)
  if (reading.isSuccess && reading.isFetchedAfterMount && reading.data !== company) setCompany(reading.data)
  useFailedReading(reading, error => {
    log.error('openEditClient error', error)
    if (company) return
    appAlert('Error', 'No se pudo abrir la edicion')
    onClose()
  })

  return (
    <CompanyWindow name={company?.name || company?.clientKey || ''}>
      <EditorSheet {...{company, onClose, onOpenAccess}} />
    </CompanyWindow>
  )
}

const editedKey = (id: number) => ['companies', 'edited', id] as const

const trail = ['Developer', 'Editar empresa']
const CRM = 'api_crm'

type EditorSheetProps = Omit<CompanyEditorProps, 'id'> & {
  /** Null until it is read. */
  company: Client | null
}

function EditorSheet({company, onClose, onOpenAccess}: EditorSheetProps) {
  const [edits, setEdits] = useState<Partial<CompanyValues>>({})
  const [section, setSection] = useState('empresa')
  const [isCrmKnown, setIsCrmKnown] = useState(false)
  const clientKey = company?.clientKey?.trim() ?? ''
  const access = useServerData(clientKey, ['accessMode'], () => fetchClientAuthConfig(clientKey), {
    isEnabled: clientKey !== '',
  })
  const {tell, tellFailure} = useTellUser()
  const isHere = useIsHere()
  const showSavedAccess = useShowSaved(clientKey)
  const showSavedRecord = useShowSaved('')
  const save = useServerChange('', saveCompany, ['companies', 'statistics'])
  const sync = useServerChange('', syncTvSources)

  if (!company) {
    return (
      <ConsoleSheet trail={trail} onClose={onClose}>
        <ActivityIndicator size="large" color="#0f766e" />
      </ConsoleSheet>
    )
  }

  const isAccessRead = access.isFetchedAfterMount && access.isSuccess
  const shownAccess = isAccessRead ? access.data : undefined
  const before = {
    ...readCompanyValues(company),
    // Without an answer no mode is marked, and none is sent unless one is chosen.
    ...readAccessValues(shownAccess),
  }
  const values = {...before, ...edits}
  const hadPanelUser = before.panelUsername.trim() !== ''
  const sections = listEditClientSections(hadPanelUser)
  const change = (changed: Partial<CompanyValues>) => {
    // The window closes with the answer: what was typed meanwhile would go without a word.
    if (!save.isPending) setEdits(now => ({...now, ...changed}))
  }

  const press = () => {
    const problem = checkCompanyValues(values, hadPanelUser)
    if (problem) return appAlert('Panel', problem)
    const onSavedRecord = (saved: Partial<Client>) => {
      showSavedRecord<Client>(editedKey(company.id), known => ({...known, ...saved}))
      setEdits(now => pickAccess(now))
    }
    const onOtherAccess = (newest: ClientAuthConfig | null) => {
      showSavedAccess(['accessMode'], () => newest)
      setEdits({})
    }
    save.send({company, before, values, shownAccess, onSavedRecord, onOtherAccess}).then(
      saved => {
        if (saved) showSavedAccess(['accessMode'], () => saved)
        // Another company's window may be open by now.
        if (isHere()) onClose()
      },
      error => tellFailure('saveEditClient error', error, 'No se pudo guardar la empresa'),
    )
  }
  /** From the addresses that the server has, not from those just typed. */
  const synchronize = () =>
    sync.send(clientKey).then(
      ({message, channelCount}) => tell('IPTV / EPG', message || `Importados ${channelCount ?? 0} canales`),
      error => tellFailure('syncTvSourcesForEdit', error, 'Fallo la sincronización'),
    )
  const openSection = (key: string) => {
    setSection(key)
    if (key === CRM) setIsCrmKnown(true)
  }
  const isBusy = (clientKey !== '' && !access.isFetchedAfterMount) || save.isPending

  return (
    <ConsoleSheet
      trail={trail}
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
        <FormMenu label="Secciones de la empresa" sections={sections} open={section} onOpen={openSection}>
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
          {/* From the first look on it is only hidden: it keeps what was typed in it. */}
          {isCrmKnown && (
            <View style={section === CRM ? {gap: 14} : {display: 'none'}}>
              <Text role="heading" style={styles.groupHeading}>
                Integración API / CRM
              </Text>
              <ApiCrmWizard
                companyKey={company.companyToken || company.clientKey || ''}
                companyName={company.name}
                isShown={section === CRM}
                embedded
              />
            </View>
          )}
        </FormMenu>
      </SectionCard>
    </ConsoleSheet>
  )
}
