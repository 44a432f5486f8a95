/*
 * Lets an operator search companies and open the CRM wizard for one of them. The typed text
 * becomes the search only when it is entered, and the search is part of the key under which the
 * list is read. Pressing a row stores its company key, which opens a second card below the list. A
 * failed reading raises an alert and empties the list, but leaves the chosen company open.
 */
import {useState} from 'react'
import {Pressable, ScrollView, StyleSheet, Text} from 'react-native'
import {readErrorMessage} from '../config/readErrorMessage'
import {ApiCrmWizard} from '../panel/crm/ApiCrmWizard'
import {fetchDeveloperCrmIntegrationList} from '../panel/crm/crmOperations'
import {appAlert} from '../ui/appAlert'
import {EntryLine} from '../ui/console/EntryLine'
import {CompanyWindow, useServerData} from '../ui/console/serverData'
import {useFailedReading} from '../ui/console/useFailedReading'
import {SectionCard} from '../ui/SectionCard'
import {styles} from './developerTheme'

/** Any company's way to its CRM. */
export function DeveloperApiModule() {
  // Typed text is kept apart from the search that was sent, so typing alone asks the server for
  // nothing.
  const [text, setText] = useState('')
  const [search, setSearch] = useState('')
  // Empty means that no company is open. The key also serves as the React key of the company
  // window, so choosing another company mounts a fresh wizard and no input passes from one company
  // to the next.
  const [selected, setSelected] = useState('')
  const integrations = useServerData(
    '',
    ['integrations', search],
    () => fetchDeveloperCrmIntegrationList({search: search || null, limit: 100}),
    {keepsFormer: true},
  )
  const {data, error, isFetching, refetch} = integrations
  useFailedReading(integrations, failure => appAlert('API', readErrorMessage(failure, 'Error')))
  // An error hides the rows even if the reading still holds former data.
  const rows = error ? [] : (data ?? [])
  // Undefined once a new search no longer lists the chosen company; the card's title then falls
  // back to the key.
  const name = rows.find(({companyKey}) => companyKey === selected)?.companyName

  const find = () => {
    // Setting the same search again would change no state and so start no reading. Pressing
    // "Buscar" twice with "acme" therefore reads anew by refetch.
    if (text.trim() === search) void refetch()
    else setSearch(text.trim())
  }
  return (
    <>
      <SectionCard
        title="API / CRM"
        help="Código empresa, token, URL API, tablas de red y planes por CRM. También disponible en Editar empresa → API / CRM."
      >
        <EntryLine
          aria-label="Buscar empresa"
          value={text}
          onChangeText={setText}
          placeholder="Buscar empresa…"
          action="Buscar"
          isBusy={isFetching}
          onEnter={find}
        />
        <ScrollView nestedScrollEnabled style={own.list} contentContainerStyle={own.rows}>
          {rows.map(({companyKey, companyName}) => (
            <Pressable
              key={companyKey}
              role="button"
              aria-selected={companyKey === selected}
              onPress={() => setSelected(companyKey ?? '')}
              style={[own.row, companyKey === selected && own.selected]}
            >
              <Text style={styles.statsTitle}>{companyName || companyKey}</Text>
              <Text style={styles.lineMuted}>{companyKey}</Text>
            </Pressable>
          ))}
        </ScrollView>
      </SectionCard>
      {selected !== '' && (
        <SectionCard title={`Conexión — ${name || selected}`}>
          <CompanyWindow key={selected} name={name || selected}>
            <ApiCrmWizard companyKey={selected} companyName={name} />
          </CompanyWindow>
        </SectionCard>
      )}
    </>
  )
}

/**
 * The list scrolls inside its own 310 units of height, which is why it needs nestedScrollEnabled
 * within a scrolling page.
 */
const own = StyleSheet.create({
  // What opens below a long list isn't seen.
  list: {maxHeight: 310, marginTop: 14},
  rows: {gap: 8},
  row: {padding: 12, borderRadius: 10, borderWidth: 1, borderColor: '#e2e8f0', backgroundColor: '#fafafa'},
  selected: {borderColor: '#818cf8', backgroundColor: '#eef2ff'},
})
