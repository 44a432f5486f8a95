import {useState} from 'react'
import {ScrollView, StyleSheet, Text, View} from 'react-native'
import {readErrorMessage} from '../../config/readErrorMessage'
import {CustomButton} from '../../ui/CustomButton'
import {EntryLine} from '../../ui/console/EntryLine'
import {useTellUser} from '../../ui/console/serverData'
import {SectionCard} from '../../ui/SectionCard'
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
  companyKey: string
  onChoose: (companyKey: string) => void
  probe: ReturnType<typeof useProbeJob>
  onStart: () => void
}

/** A company's channels come into the lab by a probe over its catalog. */
export function CatalogCard({finder, companyKey, onChoose, probe, onStart}: CatalogCardProps) {
  const [search, setSearch] = useState('')
  const [kinds, setKinds] = useState<readonly ProbeKind[]>(['live', 'movie'])
  const [limit, setLimit] = useState('200')
  const [{error}, change, isShown] = useCompanyState(companyKey, {error: ''})
  const {tellFailure} = useTellUser()
  const {job} = probe
  const isRunning = job?.status === 'running'
  const message = error || (finder.hasFailed ? 'No se pudieron cargar las empresas.' : '')

  const start = () => {
    change({error: ''})
    onStart()
    probe.start({kinds: [...kinds], limit: readProbeLimit(limit, 200, 5000)}).catch(cause => {
      change({error: readErrorMessage(cause, UNSTARTED)})
      if (!isShown()) tellFailure('startDeveloperHealthProbe', cause, UNSTARTED)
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
          {finder.companies.map(({id, name, clientKey}) => (
            <Chip
              key={id}
              label={name || clientKey || ''}
              active={clientKey === companyKey}
              onPress={() => onChoose(clientKey ?? '')}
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
