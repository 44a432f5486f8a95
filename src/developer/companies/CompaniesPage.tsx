import {useState} from 'react'
import {Text, View} from 'react-native'
import {log} from '../../config/log'
import {AuthConfig} from '../../panel/AuthConfig'
import {CustomerRegistryPanel} from '../../panel/customers/CustomerRegistryPanel'
import {AppTextInput} from '../../ui/AppTextInput'
import {appAlert} from '../../ui/appAlert'
import {askFirst} from '../../ui/askFirst'
import {CustomButton} from '../../ui/CustomButton'
import {ConsoleSheet} from '../../ui/console/ConsoleSheet'
import {CompanyWindow, useServerChange, useServerData, useTellUser} from '../../ui/console/serverData'
import {useFailedReading} from '../../ui/console/useFailedReading'
import {SectionCard} from '../../ui/SectionCard'
import {useMeantPress} from '../../ui/useMeantPress'
import {type Client, fetchClientById, fetchClients, removeClient} from '../api/companies'
import {useConsoleState} from '../consoleState'
import {styles} from '../developerTheme'
import {CompanyCard} from './CompanyCard'
import {CompanyEditor} from './CompanyEditor'

export const COMPANY_PAGE_SIZE = 10
const UNREADABLE = 'No se pudo consultar empresas'
const NOT_REMOVED = 'No se pudo eliminar la empresa'

const nameCompany = ({name, clientKey}: Client) => name || clientKey || ''

/** A colleague may have made another company of it since the page was read: then answers its name, and removes nothing. */
async function removeCompany(shown: Client): Promise<string> {
  const newest = await fetchClientById(shown.id)
  if (!newest) return ''
  if (nameCompany(newest) !== nameCompany(shown)) return nameCompany(newest)
  if (!(await removeClient(shown.id))) throw new Error(NOT_REMOVED)
  return ''
}

/** The platform's companies, a page at a time. */
export function CompaniesPage() {
  const [list, setList] = useConsoleState('companyList')
  const {page, search, text} = list
  const [editedId, setEditedId] = useState<number | null>(null)
  const [accessKey, setAccessKey] = useState('')
  const [registryOf, setRegistryOf] = useState<Client | null>(null)

  const companies = useServerData(
    '',
    ['companies', page, search],
    () => fetchClients({search: search || null, limit: COMPANY_PAGE_SIZE, offset: page * COMPANY_PAGE_SIZE}),
    {keepsFormer: true},
  )
  const rows = companies.isError ? [] : (companies.data ?? [])
  useFailedReading(companies, error => {
    log.error('fetchClients error', error)
    appAlert('Error', UNREADABLE)
  })

  const {tell, tellRefusal} = useTellUser()
  const removal = useServerChange('', removeCompany, ['companies', 'statistics'])
  const {isMeant} = useMeantPress(rows.map(({id}) => id))
  const remove = (company: Client) => {
    if (!isMeant(company.id)) return
    const question = `¿Eliminar «${nameCompany(company)}» con todos sus clientes? Esta acción no se puede deshacer.`
    askFirst('Eliminar empresa', question, 'Eliminar', () => {
      removal.send(company).then(
        otherName =>
          otherName && tell('Error', `Esta empresa se llama ahora «${otherName}», así que no se eliminó.`),
        error => tellRefusal('removeClient error', error, NOT_REMOVED),
      )
    })
  }

  const openPage = (next: number) => {
    const asked = {page: Math.max(0, next), search: text.trim()}
    if (asked.page === page && asked.search === search) void companies.refetch()
    else setList(asked)
  }

  return (
    <SectionCard
      title={`Lista de empresas (${rows.length} en esta página)`}
      description={`Página ${page + 1} · ${COMPANY_PAGE_SIZE} por página${companies.isPlaceholderData ? ' · Cargando…' : ''}`}
      help="Busque por nombre, clave o email. Acciones por fila: editar, auth, registros o eliminar."
    >
      <AppTextInput
        aria-label="Buscar empresa"
        value={text}
        onChangeText={typed => setList({text: typed})}
        onSubmitEditing={() => openPage(0)}
        returnKeyType="search"
        placeholder="Nombre, clave, email…"
        autoCapitalize="none"
        autoCorrect={false}
      />
      <View style={[styles.toolbarRow, {marginTop: 12}]}>
        <CustomButton title="Buscar" onPress={() => openPage(0)} />
        <CustomButton
          title="Anterior"
          variant="purple"
          disabled={page === 0}
          onPress={() => openPage(page - 1)}
        />
        <CustomButton title="Siguiente" variant="purple" onPress={() => openPage(page + 1)} />
      </View>
      {rows.map(company => (
        <CompanyCard
          key={company.id}
          company={company}
          isRemoving={removal.isChanging(company)}
          onEdit={() => setEditedId(company.id)}
          onOpenAccess={() => setAccessKey(company.clientKey ?? '')}
          onOpenCustomers={() => setRegistryOf(company)}
          onRemove={() => remove(company)}
        />
      ))}
      {rows.length === 0 && (
        <Text style={styles.emptyText}>
          {companies.isFetching
            ? 'Cargando…'
            : companies.isError
              ? UNREADABLE
              : 'No hay resultados. Ajusta la búsqueda o la página.'}
        </Text>
      )}
      {editedId !== null && (
        <CompanyEditor id={editedId} onClose={() => setEditedId(null)} onOpenAccess={setAccessKey} />
      )}
      {!!accessKey && (
        <ConsoleSheet trail={['Empresas', accessKey, 'Login / Whitelist']} onClose={() => setAccessKey('')}>
          <CompanyWindow name={rows.find(({clientKey}) => clientKey === accessKey)?.name || accessKey}>
            <AuthConfig clientKey={accessKey} onClose={() => setAccessKey('')} />
          </CompanyWindow>
        </ConsoleSheet>
      )}
      {registryOf && (
        <ConsoleSheet
          trail={['Empresas', registryOf.name ?? '', 'Registros clientes']}
          onClose={() => setRegistryOf(null)}
        >
          <CompanyWindow name={registryOf.name || registryOf.clientKey || ''}>
            <CustomerRegistryPanel company={registryOf} onClose={() => setRegistryOf(null)} />
          </CompanyWindow>
        </ConsoleSheet>
      )}
    </SectionCard>
  )
}
