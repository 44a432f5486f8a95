/*
 * Lets the operator choose a company, probe its streams, and follow the outcome down to the
 * publication of a list. The chosen key drives the job, the messages and the validated flag
 * through their hooks, so all of them change with it. ProbeResults does the work on single streams
 * and reports back through news, the same object that startProbe uses. Messages appear in the
 * first card while their company is on the screen, and through tell when it no longer is.
 */
import {useState} from 'react'
import {ActivityIndicator, StyleSheet, Text, View} from 'react-native'
import {log} from '../../config/log'
import {readErrorMessage} from '../../config/readErrorMessage'
import {CustomButton} from '../../ui/CustomButton'
import {useTellUser} from '../../ui/console/serverData'
import {SectionCard} from '../../ui/SectionCard'
import type {HealthProbeJob} from '../api/operations'
import {developerTheme, styles} from '../developerTheme'
import {useCompanyState} from '../useCompanyState'
import {type ChosenCompany, CompanySearch} from './CompanySearch'
import {AlertBanner, SummaryChip} from './HealthSigns'
import type {HealthNews} from './healthNews'
import type {PlayedModes} from './healthVerdicts'
import {ProbeFields} from './ProbeFields'
import {ProbeResults} from './ProbeResults'
import {countProblemCodecs, type ProbeKind, readProbeLimit} from './probeJob'
import {useCompanySearch} from './useCompanySearch'
import {useProbeJob} from './useProbeJob'
import {useValidatedCatalog} from './useValidatedCatalog'

/**
 * The two messages, empty when there is nothing to say, and the mode that played for each stream
 * address.
 */
type HealthState = {failure: string; notice: string; played: PlayedModes}

/**
 * Serves both as the starting state of a company and as the value that choose resets to.
 */
const nothingYet: HealthState = {failure: '', notice: '', played: {}}

/** Which streams of a company play; what its apps show follows from here. */
export function DeveloperHealthModule() {
  // Held here and not in CompanySearch, because its failure shares the error line below the probe
  // button.
  const finder = useCompanySearch()
  const [company, setCompany] = useState<ChosenCompany>({key: '', name: ''})
  // Kinds and limit aren't tied to the company, so they stay as set when another one is chosen.
  const [kinds, setKinds] = useState<readonly ProbeKind[]>(['live'])
  // Kept as typed, so that the field can be empty or half written; it is read as a number only
  // when a probe starts.
  const [limit, setLimit] = useState('1000')
  // isShown is asked when an answer arrives, not when the request leaves, since the operator may
  // have moved to another company in between.
  const [state, change, isShown] = useCompanyState(company.key, nothingYet)
  const {tell} = useTellUser()
  const {job, lastDone, isStarting, start, drop} = useProbeJob(company.key)
  const {isValidated, setIsValidated} = useValidatedCatalog(company.key)

  const choose = (next: ChosenCompany) => {
    // The company already chosen begins anew, too.
    drop()
    // change belongs to the company on the screen now, not to next. Pressing the same chip again
    // leaves the key equal, so without this reset the old messages and played modes would stay.
    change(nothingYet)
    setCompany(next)
  }
  // Patches name only the fields they touch: begin clears the failure but leaves the notice, and
  // succeed sets the notice but leaves an earlier failure standing.
  const news: HealthNews = {
    begin: () => change({failure: ''}),
    succeed: notice => {
      change({notice})
      // Away from its company the text would be ambiguous, so the name is put in: '"Uno" no se
      // verá en las apps de esta empresa.' becomes '"Uno" no se verá en las apps de Brumal.' On
      // the screen the notice line is enough.
      if (!isShown()) tell('Salud catálogo', notice.replace('esta empresa', company.name))
    },
    // What it is about may be far below the line that tells it.
    fail: (tag, error, otherwise) => {
      // The log gets the raw error under its tag, while the operator gets the text of
      // readErrorMessage, with otherwise as the fallback passed to it.
      log.error(tag, error)
      const failure = readErrorMessage(error, otherwise)
      change({failure})
      // Told in both cases, with the company's name in front only when another one is on the
      // screen.
      tell('Error', isShown() ? failure : `${company.name}: ${failure}`)
    },
  }
  // Catches its own failures, which is why the button can call it with void.
  const startProbe = async () => {
    news.begin()
    try {
      // The typed limit is read inside the try, so trouble with it would be told like a failed
      // start.
      await start({kinds: [...kinds], limit: readProbeLimit(limit, 1000, 2000)})
      // The old notice goes only once the start has succeeded; a failed start leaves it next to
      // the new error.
      change({notice: ''})
    } catch (error) {
      news.fail('startDeveloperHealthProbe', error, 'Error al iniciar el sondeo.')
    }
  }

  const isRunning = job?.status === 'running'
  // A failure of the company's own work hides that of the search; the search failure shows again
  // once state.failure is empty.
  const error = state.failure || (finder.hasFailed ? 'No se pudieron cargar las empresas del servidor.' : '')
  // The current job comes first, so the finished one only fills gaps. Alerts and summary are
  // looked up separately: a running job with a summary but no alerts shows its own summary above
  // the alerts of the last finished probe.
  const probes = [job, lastDone].filter(probe => probe !== null)
  const alerts = probes.find(probe => probe.alerts?.length)?.alerts ?? []
  const summary = probes.find(probe => probe.summary)?.summary

  // ProbeResults is keyed by the job's id, so a new probe mounts it afresh, without the verdicts,
  // filter and page of the one before. It needs results from the current job; lastDone doesn't
  // bring the list back. onPlayed passes a function to change, so that a mode is added to the
  // latest played map and not to the one of an older render.
  return (
    <>
      <SectionCard
        title="Salud de catálogo"
        help="Sondee la empresa, marque cómo funciona cada canal y publique esa lista. Las apps de esa empresa usarán esos codecs; lo que no funciona no se verá."
      >
        <View style={own.content}>
          <CompanySearch finder={finder} chosenKey={company.key} onChoose={choose} />
          {company.name !== '' && (
            <Text style={styles.statsTitle}>
              Empresa: {company.name}
              {company.key !== '' && ` · ${company.key}`}
            </Text>
          )}
          <ProbeFields kinds={kinds} onKinds={setKinds} limit={limit} onLimit={setLimit} />
          <CustomButton
            title={isStarting || isRunning ? 'EJECUTANDO ANÁLISIS...' : '🚀 INICIAR PROBAR CATÁLOGO'}
            variant="green"
            disabled={company.key === '' || isStarting || isRunning}
            onPress={() => void startProbe()}
          />
          {isRunning && (
            <View role="status" style={own.progress}>
              <ActivityIndicator size="large" color={developerTheme.accent} />
              <Text style={own.count}>
                {job.checked} / {job.total}
              </Text>
              <Text style={styles.lineMuted}>PROCESANDO...</Text>
            </View>
          )}
          {job?.status === 'error' && (
            <Text role="alert" style={styles.lineWarn}>
              El sondeo se interrumpió: se probaron {job.checked ?? 0} de {job.total ?? 0}. No se puede
              publicar.
            </Text>
          )}
          {error !== '' && (
            <Text role="alert" style={own.error}>
              {error}
            </Text>
          )}
          {state.notice !== '' && (
            <Text role="status" style={own.notice}>
              {state.notice}
            </Text>
          )}
        </View>
      </SectionCard>
      {alerts.length > 0 && (
        <SectionCard title="Alertas de Sistema">
          <View style={own.content}>
            {alerts.map(alert => (
              <AlertBanner key={`${alert.title} ${alert.message}`} alert={alert} />
            ))}
          </View>
        </SectionCard>
      )}
      {summary && (
        <SectionCard title="Dashboard de Resultados">
          <SummaryChips summary={summary} results={job?.results} />
        </SectionCard>
      )}
      {job && job.results?.length > 0 && (
        <ProbeResults
          key={job.id}
          {...{company, job, isValidated}}
          played={state.played}
          onPlayed={(streamUrl, mode) => change(({played}) => ({played: {...played, [streamUrl]: mode}}))}
          onValidated={setIsValidated}
          news={news}
        />
      )}
    </>
  )
}

type SummaryChipsProps = {
  summary: NonNullable<HealthProbeJob['summary']>
  /**
   * Undefined while there is no job, because the summary can then still come from the last
   * finished probe.
   */
  results: HealthProbeJob['results'] | undefined
}

/**
 * Counts that the summary lacks are read as 0. Films and series share one chip: 3 and 2 that work,
 * 1 and 0 that fail, read '5/1'. The two codec chips appear only above 0, and the live chip turns
 * to warn from the first failure on.
 */
function SummaryChips({summary, results}: SummaryChipsProps) {
  const {total, ok, fail, liveOk = 0, liveFail = 0, movieOk = 0, movieFail = 0} = summary
  const {seriesOk = 0, seriesFail = 0} = summary
  const {hevc, dolby} = countProblemCodecs(results)
  return (
    <View style={own.chips}>
      <SummaryChip label="Muestreados" value={total} />
      <SummaryChip label="Funcionan" value={ok} tone="ok" />
      <SummaryChip label="Caídos" value={fail} tone="bad" />
      <SummaryChip
        label="En Vivo OK/Fail"
        value={`${liveOk}/${liveFail}`}
        tone={liveFail > 0 ? 'warn' : 'neutral'}
      />
      <SummaryChip label="VOD OK/Fail" value={`${movieOk + seriesOk}/${movieFail + seriesFail}`} />
      {hevc > 0 && <SummaryChip label="H.265 / HEVC" value={hevc} tone="warn" />}
      {dolby > 0 && <SummaryChip label="AC3 / Dolby" value={dolby} tone="warn" />}
    </View>
  )
}

const own = StyleSheet.create({
  content: {gap: 12},
  progress: {alignItems: 'center', gap: 6, padding: 12},
  count: {color: developerTheme.text, fontSize: 22, fontWeight: '800'},
  error: {color: developerTheme.danger, fontSize: 14, lineHeight: 20, fontWeight: '600'},
  notice: {color: '#166534', fontSize: 14, lineHeight: 20, fontWeight: '600'},
  chips: {flexDirection: 'row', flexWrap: 'wrap', gap: 10},
})
