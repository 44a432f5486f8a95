/*
 * Lets the user search for a company, press it and work on its notices below the list. A first
 * block of companies is read at once and filtered here; when that block is full, the text also
 * goes to the server after a pause, and findCompanies filters and cuts both results together. A
 * press reads the company anew and mounts a fresh CompanyNotices with the answer. When several
 * presses overlap, a running number tells which one counts.
 */
import {useEffect, useRef, useState} from 'react'
import {Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {AppTextInput} from '../../ui/AppTextInput'
import {CompanyWindow, useServerData, useTellUser} from '../../ui/console/serverData'
import {useIsHere} from '../../ui/console/useIsHere'
import {useTellFailure} from '../../ui/console/useTellFailure'
import {FieldLabel} from '../../ui/FieldLabel'
import {SectionCard} from '../../ui/SectionCard'
import {type Client, fetchClients} from '../api/companies'
import {developerTheme, styles} from '../developerTheme'
import {type CompanyLook, CompanyNotices, readCompanyLook} from './CompanyNotices'
import {findCompanies} from './findCompanies'

/** So many of the newest companies are known from the start. */
const READ = 500
/**
 * How long the typing must rest before the text goes to the server.
 */
const TYPING_MS = 350
const UNREADABLE = 'No se pudieron cargar empresas'

/**
 * The number of the press that opened it is the window's key, so choosing the same company again
 * mounts a new window without the former edits.
 */
type ChosenCompany = CompanyLook & {choice: number}

/** The maintenance mode and the notices of any company. */
export function DeveloperNotificationsModule() {
  const [text, setText] = useState('')
  const [chosen, setChosen] = useState<ChosenCompany | null>(null)
  const [isLoading, setIsLoading] = useState(false)
  // A ref, since an answer must be compared with the newest press and not with what its own render
  // saw.
  const lastChoice = useRef(0)

  const companies = useServerData('', ['companies', 'all'], () => fetchClients({limit: READ, offset: 0}))
  const {error} = companies
  useTellFailure(companies, 'fetchClients', UNREADABLE)
  const newest = companies.data ?? []
  const newestIds = new Set(newest.map(({id}) => id))
  // Fewer rows than READ means that all companies are here already: 499 rows pass on '' and
  // nothing is asked, 500 pass on the text. Before the first answer, and when it fails, there are
  // no rows and nothing is asked either.
  const further = useFurtherCompanies(newest.length < READ ? '' : text.trim())
  const {tellFailure} = useTellUser()
  const isHere = useIsHere()

  const choose = async (row: Client) => {
    if (!row.id) return
    const choice = ++lastChoice.current
    setIsLoading(true)
    try {
      const answer = await readCompanyLook(row)
      // An overtaken answer leaves isLoading alone, because the newer press is still waiting and
      // will clear it.
      if (lastChoice.current !== choice) return
      setChosen({...answer, choice})
    } catch (failure) {
      if (lastChoice.current !== choice || !isHere()) return
      tellFailure('fetchClientById', failure, 'No se pudo cargar la empresa')
    }
    setIsLoading(false)
  }

  // A company that is in both readings is taken from the newest ones only, as its id is the key of
  // its row. The text filters the server's results once more, so former ones that are kept during
  // a new search show only where they still match.
  const found = findCompanies([...newest, ...further.companies.filter(({id}) => !newestIds.has(id))], text)
  return (
    <>
      <SectionCard
        title="Notificaciones por empresa"
        help="Configure mantenimiento y avisos para cada empresa cliente."
      >
        <FieldLabel text="Buscar empresa" />
        <AppTextInput
          aria-label="Buscar empresa"
          value={text}
          onChangeText={setText}
          placeholder="Nombre o clave…"
          autoCapitalize="none"
          autoCorrect={false}
        />
        <ScrollView nestedScrollEnabled style={[own.list, found.length === 0 && own.empty]}>
          {found.map(row => {
            const isChosen = row.id === chosen?.company.id
            return (
              <Pressable
                key={row.id}
                role="button"
                aria-label={row.name || row.clientKey || ''}
                aria-pressed={isChosen}
                onPress={() => choose(row)}
                style={({pressed}) => [own.row, isChosen && own.chosen, pressed && own.pressed]}
              >
                <Text style={own.name}>{row.name || row.clientKey}</Text>
                <Text style={styles.hintMuted}>{row.clientKey}</Text>
              </Pressable>
            )
          })}
        </ScrollView>
        {(isLoading || companies.isFetching || further.isFetching) && (
          <Text style={styles.hintMuted}>Cargando…</Text>
        )}
        {!chosen && (
          <Text style={styles.emptyText}>{error ? UNREADABLE : 'Seleccione una empresa de la lista.'}</Text>
        )}
      </SectionCard>
      {chosen && (
        <View>
          {/* The company already chosen begins anew, too. */}
          <CompanyWindow key={chosen.choice} name={chosen.company.name || chosen.company.clientKey || ''}>
            <CompanyNotices opened={chosen} />
          </CompanyWindow>
        </View>
      )}
    </>
  )
}

/** What a search finds among the companies that were not read with the newest ones. */
function useFurtherCompanies(sought: string) {
  // Follows sought after TYPING_MS. Each change clears the running timer, so 'b', 'br' and 'bru'
  // typed quickly ask the server for 'bru' alone.
  const [search, setSearch] = useState('')
  useEffect(() => {
    const timer = setTimeout(() => setSearch(sought), TYPING_MS)
    return () => clearTimeout(timer)
  }, [sought])
  const reading = useServerData(
    '',
    ['companies', 'further', search],
    () => fetchClients({search, limit: READ, offset: 0}),
    {isEnabled: search !== '', keepsFormer: true},
  )
  useTellFailure(reading, 'fetchClients', UNREADABLE)
  // The pause before the request counts as fetching too, so the loading text shows from the first
  // letter on.
  return {companies: reading.data ?? [], isFetching: reading.isFetching || search !== sought}
}

const own = StyleSheet.create({
  list: {
    maxHeight: 260,
    marginVertical: 12,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: developerTheme.paperLine,
  },
  empty: {borderWidth: 0},
  row: {
    minHeight: 48,
    paddingHorizontal: 14,
    paddingVertical: 8,
    borderBottomWidth: 1,
    borderBottomColor: '#eef2f7',
  },
  chosen: {backgroundColor: developerTheme.accentSoft},
  pressed: {opacity: 0.7},
  name: {color: developerTheme.text, fontSize: 14, fontWeight: '700'},
})
