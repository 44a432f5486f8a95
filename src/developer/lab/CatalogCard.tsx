/*
 * Offers the form by which a probe over one company's catalog is started: look a company up,
 * choose its chip, set kinds and limit, press the button. The chosen company, the found companies
 * and the probe job come from the parent through props, while the search text, kinds and limit
 * live here. A failed start and a failed company search share one message line under the button.
 */
import {useState} from 'react'
import {ScrollView, StyleSheet, Text, View} from 'react-native'
import {log} from '../../config/log'
import {readErrorMessage} from '../../config/readErrorMessage'
import {CustomButton} from '../../ui/CustomButton'
import {EntryLine} from '../../ui/console/EntryLine'
import {useTellUser} from '../../ui/console/serverData'
import {SectionCard} from '../../ui/SectionCard'
import type {Client} from '../api/companies'
import {developerTheme} from '../developerTheme'
import {ProbeFields} from '../health/ProbeFields'
import {type ProbeKind, readProbeLimit} from '../health/probeJob'
import type {useProbeJob} from '../health/useProbeJob'
import {useCompanyState} from '../useCompanyState'
import type {useFoundCompanies} from '../useFoundCompanies'
import {Chip} from './labParts'

const UNSTARTED = 'Error al iniciar el sondeo.'

type CatalogCardProps = {
  finder: ReturnType<typeof useFoundCompanies>
  companies: readonly Client[]
  companyKey: string
  onChoose: (company: Client) => void
  probe: ReturnType<typeof useProbeJob>
  onStart: () => void
}

/** A company's channels come into the lab by a probe over its catalog. */
export function CatalogCard(props: CatalogCardProps) {
  const {finder, companies, companyKey, onChoose, probe, onStart} = props
  const [search, setSearch] = useState('')
  const [kinds, setKinds] = useState<readonly ProbeKind[]>(['live', 'movie'])
  // Kept as the typed text, so the field may be empty or half typed; it becomes a number only in
  // start.
  const [limit, setLimit] = useState('200')
  // The error is kept by company key, and isShown is asked later, in the catch of start, when the
  // screen may have moved on to another company.
  const [{error}, change, isShown] = useCompanyState(companyKey, {error: ''})
  const {tell} = useTellUser()
  const {job} = probe
  // Turns the button off and puts the progress in its title: 40 checked of 200 reads "SONDEANDO
  // 40/200...", and a count the job doesn't have yet reads as 0.
  const isRunning = job?.status === 'running'
  // A failed start wins over a failed company search. With neither, the text is empty and the
  // alert isn't rendered.
  const message = error || (finder.hasFailed ? 'No se pudieron cargar las empresas.' : '')

  // The name is taken at the press, since the catch may run after another company was chosen. A
  // company without a name, or one not in the list, goes by its key.
  const start = () => {
    const name = companies.find(({clientKey}) => clientKey === companyKey)?.name || companyKey
    // Clears the message of an earlier try first, so that what stands under the button belongs to
    // this one.
    change({error: ''})
    // Runs before the request and whether or not that succeeds; the page uses it to turn the pool
    // back to page 1.
    onStart()
    probe.start({kinds: [...kinds], limit: readProbeLimit(limit, 200, 5000)}).catch(cause => {
      log.error('startDeveloperHealthProbe', cause)
      const failure = readErrorMessage(cause, UNSTARTED)
      change({error: failure})
      // If this company is no longer in view, its message line isn't either, so the failure is
      // also told with the name in front, as in "Nubera Play: Error al iniciar el sondeo."
      if (!isShown()) tell('Error', `${name}: ${failure}`)
    })
  }

  return (
    <SectionCard
      title="Laboratorio de canales · paso 1: traer catálogo"
      help="Sondee el catálogo de una empresa para obtener el pool de canales. Luego pruebe cada canal con el transporte que usted decida y arme sus propias listas."
    >
      <View style={own.content}>
        <EntryLine
          value={search}
          onChangeText={setSearch}
          placeholder="Empresa..."
          autoCapitalize="none"
          autoCorrect={false}
          action="BUSCAR"
          onEnter={() => finder.find(search)}
        />
        <ScrollView horizontal contentContainerStyle={own.companies} keyboardShouldPersistTaps="handled">
          {companies.map(company => (
            <Chip
              key={company.id}
              label={company.name || company.clientKey || ''}
              active={company.clientKey === companyKey}
              onPress={() => onChoose(company)}
            />
          ))}
        </ScrollView>
        <ProbeFields kinds={kinds} onKinds={setKinds} limit={limit} onLimit={setLimit} />
        <CustomButton
          title={
            isRunning
              ? `SONDEANDO ${job.checked ?? 0}/${job.total ?? 0}...`
              : probe.isStarting
                ? 'SONDEANDO...'
                : '🚀 TRAER CATÁLOGO'
          }
          variant="green"
          disabled={!companyKey || probe.isStarting || isRunning}
          onPress={start}
        />
        {message !== '' && (
          <Text role="alert" style={own.error}>
            {message}
          </Text>
        )}
      </View>
    </SectionCard>
  )
}

const own = StyleSheet.create({
  content: {gap: 12},
  companies: {gap: 8, paddingBottom: 4},
  error: {color: developerTheme.danger, fontSize: 14, lineHeight: 20, fontWeight: '600'},
})
