/*
 * Lists the streams of a probe with a filter and pages, lets the operator overrule single ones,
 * and publishes the outcome for the company's apps. A press shows its verdict at once and then
 * sends it; accepted remembers what the server took, for the way back after a refusal. Publication
 * sends the probe together with the verdicts and the modes that played in the preview. The parent
 * has to mount this anew for each job, because the verdicts here aren't cleared when job changes.
 */
import {useRef, useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {isLostChange} from '../../config/lostChanges'
import {scrollToElement} from '../../platform/scrollToElement'
import {buildAutoPreviewTransports} from '../../playback/devTransports'
import {CustomButton} from '../../ui/CustomButton'
import {MovingRows} from '../../ui/console/MovingRows'
import {SectionCard} from '../../ui/SectionCard'
import {
  applyDeveloperValidatedCatalog,
  fetchPinnedVerdict,
  type HealthProbeJob,
  type HealthProbeResult,
  saveDeveloperPlaybackTransport,
  setDeveloperValidatedCatalogEnabled,
} from '../api/operations'
import {developerTheme, styles} from '../developerTheme'
import type {ChosenCompany} from './CompanySearch'
import {DevStreamPreviewModal} from './DevStreamPreviewModal'
import type {HealthNews} from './healthNews'
import {
  filterResults,
  type HealthFilter,
  listValidatedCatalog,
  type PlayedModes,
  pinResult,
  rowEffectiveStatus,
  type Verdicts,
} from './healthVerdicts'
import {InfoModal} from './InfoModal'
import {ResultRow} from './ResultRow'

const PAGE_SIZE = 20
/**
 * Names the View around the list, so that turning a page can scroll back to its top.
 */
const RESULTS_ID = 'tovix-health-results'

const filters: {filter: HealthFilter; label: string; color: string}[] = [
  {filter: 'fail', label: '❌ CAÍDOS / DEGRADADOS', color: '#dc2626'},
  {filter: 'ok', label: '✅ FUNCIONANDO', color: '#16a34a'},
  {filter: 'all', label: '📋 TODOS', color: '#475569'},
]

type ProbeResultsProps = {
  company: ChosenCompany
  job: HealthProbeJob
  /**
   * Held by the parent, so the modes that played outlast the remount that a new probe brings.
   */
  played: PlayedModes
  onPlayed: (streamUrl: string, mode: string) => void
  isValidated: boolean
  onValidated: (isValidated: boolean) => void
  news: HealthNews
}

/** The streams of one probe: what the operator says of them, and their publication. */
export function ProbeResults(props: ProbeResultsProps) {
  const {company, job, played, onPlayed, isValidated, onValidated, news} = props
  // What the operator sees, including presses not yet answered. A stream without an entry shows
  // its probed status.
  const [verdicts, setVerdicts] = useState<Verdicts>({})
  /** What the backend has accepted: what it refuses goes back to that. */
  const accepted = useRef<Verdicts>({})
  // The latest press for each stream address. A ref, because an answer must be compared with the
  // press that is latest when it arrives, not with the one its render knew.
  const lastPresses = useRef<Record<string, object>>({})
  const [filter, setFilter] = useState<HealthFilter>('all')
  const [wantedPage, setPage] = useState(1)
  const [isPublishing, setIsPublishing] = useState(false)
  // The stream in the info dialog and, below, the one in the preview; null keeps the dialog
  // closed.
  const [shown, setShown] = useState<HealthProbeResult | null>(null)
  const [tested, setTested] = useState<HealthProbeResult | null>(null)

  // The filter takes verdicts into account, so a row pressed under a filter can leave the list at
  // once, and the counts follow.
  const rows = filterResults(job.results, verdicts, filter)
  // 41 rows make 3 pages. If one leaves while page 3 is shown, 40 rows make 2 pages and min(3, 2)
  // shows page 2. No rows make 0 pages, which the lower bound turns into page 1.
  const pages = Math.ceil(rows.length / PAGE_SIZE)
  // A row that is switched off may leave its list, and the last page with it.
  const page = Math.max(1, Math.min(wantedPage, pages))
  const turnTo = (next: number) => {
    setPage(next)
    scrollToElement(RESULTS_ID)
  }

  // Turns a stream on or off for the apps. The row changes before the server answers; a failure
  // puts it back to what is accepted, unless a later press for the same stream has taken over.
  const toggle = async (result: HealthProbeResult) => {
    const {streamUrl} = result
    // Verdicts, presses and played modes are all keyed by the address, so a stream without one
    // can't be switched.
    if (!streamUrl) return
    // Anything that isn't ok at present, by verdict or by probe, is switched on; ok is switched
    // off.
    const isOn = rowEffectiveStatus(result, verdicts) !== 'ok'
    const pin = pinResult(result, isOn, played[streamUrl])
    // An empty object equals only itself, so two presses asking for the same verdict can still be
    // told apart.
    const press = {}
    lastPresses.current[streamUrl] = press
    // Built on the latest state, since presses on other rows may have changed it after this
    // render.
    setVerdicts(now => ({...now, [streamUrl]: pin.verdict}))
    const outcome = isOn
      ? `se verá en las apps (${pin.transport}).`
      : 'no se verá en las apps de esta empresa.'
    try {
      await saveDeveloperPlaybackTransport({companyKey: company.key, ...pin})
      // Written only after the save has succeeded, so a refusal never reaches it.
      accepted.current[streamUrl] = pin.verdict
      news.succeed(`"${pin.name}" ${outcome}`)
    } catch (error) {
      // Without an answer it may have been done all the same.
      if (isLostChange(error)) {
        // Asks the server what it holds now. If that fails too, the verdict sent counts as
        // accepted, so the row stays as pressed.
        accepted.current[streamUrl] = await fetchPinnedVerdict(company.key, streamUrl).catch(
          () => pin.verdict,
        )
      }
      // A later press has an answer of its own.
      if (lastPresses.current[streamUrl] === press) {
        // If nothing was accepted for this stream, the value is undefined and the row falls back
        // to its probed status.
        setVerdicts(now => ({...now, [streamUrl]: accepted.current[streamUrl]}))
      }
      // Reported even when a later press has taken over, though the row then stays untouched.
      news.fail('saveDeveloperPlaybackTransport', error, 'No se pudo guardar el veredicto.')
    }
  }

  // Publishes the whole probe, not just the rows of the current filter or page.
  const publish = async () => {
    setIsPublishing(true)
    news.begin()
    // Put together before the request from the verdicts of this render; the merge after the answer
    // uses those same ones, so presses made in between aren't counted as published.
    const catalog = {companyKey: company.key, ...listValidatedCatalog(job, verdicts, played)}
    try {
      const answer = await applyDeveloperValidatedCatalog(catalog)
      // Published verdicts count as accepted, so a press refused later goes back to them.
      accepted.current = {...accepted.current, ...verdicts}
      onValidated(true)
      news.succeed(describePublication(company.name, answer))
    } catch (error) {
      news.fail('applyDeveloperValidatedCatalog', error, 'No se pudo aplicar la lista a las apps.')
    }
    // Reached after success and failure alike, since the catch doesn't rethrow; otherwise the
    // buttons would stay disabled.
    setIsPublishing(false)
  }

  // Switches off only the validated list. Verdicts and accepted stay as they are, so the rows keep
  // their marks.
  const showAll = async () => {
    try {
      await setDeveloperValidatedCatalogEnabled(company.key, false)
      onValidated(false)
      news.succeed('Las apps vuelven al catálogo completo (siguen ocultos los marcados como no funcionan).')
    } catch (error) {
      news.fail('setDeveloperValidatedCatalogEnabled', error, 'No se pudo desactivar el catálogo validado.')
    }
  }

  // The publication card waits until the probe has stopped running; for one that ended in error it
  // appears with its publish button disabled. Row keys join index and address, because an address
  // may be missing or occur twice. The preview gets null transports while nothing is tested, and
  // the mode it reports is stored under the tested address, where toggle and publish pick it up.
  return (
    <>
      {job.status !== 'running' && (
        <SectionCard
          title="Usar en las apps de esta empresa"
          help="Publica este sondeo: los que funcionan se ven con el codec de la prueba (o el que reprodujo en ▶️); los caídos no aparecen en TV, móvil ni web."
        >
          <Text style={styles.lineMuted}>
            {isValidated
              ? 'Catálogo validado activo: las apps de esta empresa ya usan la última lista publicada.'
              : 'Todavía no está publicada. Pulse para que Pralumex (u otra empresa) vea solo lo validado aquí.'}
          </Text>
          <View style={[styles.itemActions, {marginTop: 12}]}>
            <CustomButton
              title={isPublishing ? 'PUBLICANDO…' : '✅ USAR ESTA LISTA EN LAS APPS'}
              variant="green"
              // One that broke off would hide all that it didn't reach.
              disabled={isPublishing || job.status !== 'done'}
              onPress={() => void publish()}
            />
            {isValidated && (
              <CustomButton
                title="VOLVER AL CATÁLOGO COMPLETO"
                variant="purple"
                disabled={isPublishing}
                onPress={() => void showAll()}
              />
            )}
          </View>
        </SectionCard>
      )}
      <View id={RESULTS_ID}>
        <SectionCard title={`Catálogo Detallado (${rows.length} ítems)`}>
          <View style={own.content}>
            <View style={styles.itemActions}>
              {filters.map(({filter: own, label, color}) => (
                <CustomButton
                  key={own}
                  title={label}
                  style={own === filter ? {backgroundColor: color} : quiet.button}
                  textStyle={own !== filter && quiet.text}
                  onPress={() => {
                    // Within this map own is the button's filter and hides the stylesheet of the
                    // same name.
                    setFilter(own)
                    // A page number belongs to the list it was turned in. Without this, page 5 of
                    // one filter would open the next one at its fifth or last page.
                    setPage(1)
                  }}
                />
              ))}
            </View>
            {rows.length === 0 && (
              <Text style={styles.emptyText}>No se encontraron canales para este filtro.</Text>
            )}
            <MovingRows style={own.content}>
              {rows.slice(PAGE_SIZE * (page - 1), PAGE_SIZE * page).map((row, index) => (
                <ResultRow
                  key={`${index} ${row.streamUrl}`}
                  row={row}
                  onToggleActive={() => void toggle(row)}
                  onShowInfo={() => setShown(row)}
                  onPlay={() => setTested(row)}
                />
              ))}
            </MovingRows>
            {pages > 1 && (
              <View style={own.pager}>
                <CustomButton title="ANTERIOR" disabled={page === 1} onPress={() => turnTo(page - 1)} />
                <Text style={own.page}>
                  PÁGINA {page}
                  {'\n'}DE {pages} TOTALES
                </Text>
                <CustomButton title="SIGUIENTE" disabled={page === pages} onPress={() => turnTo(page + 1)} />
              </View>
            )}
          </View>
        </SectionCard>
      </View>
      <InfoModal visible={shown !== null} data={shown} onClose={() => setShown(null)} />
      <DevStreamPreviewModal
        visible={tested !== null}
        title={tested?.name ?? ''}
        subtitle="CADENA REAL DE LA APP · PROXY /STREAM + TRANSCODE (AUTO)"
        transports={tested && buildAutoPreviewTransports(tested.streamUrl ?? '', tested.probe)}
        onActiveTransportChange={mode => tested?.streamUrl && onPlayed(tested.streamUrl, mode)}
        onClose={() => setTested(null)}
      />
    </>
  )
}

/**
 * Counts that the answer lacks read as 0. With saved 12 and hidden 3 for Brumal it says 'Lista
 * aplicada a Brumal: 12 se verán con su codec, 3 no se verán.'
 */
const describePublication = (name: string, {saved = 0, hidden = 0}: {saved?: number; hidden?: number}) =>
  `Lista aplicada a ${name || 'esta empresa'}: ${saved} se verán con su codec, ${hidden} no se verán.`

/**
 * The look of the filters not chosen; the chosen one gets its own colour instead.
 */
const quiet = StyleSheet.create({
  button: {borderWidth: 1, borderColor: developerTheme.paperLine, backgroundColor: '#f8fafc'},
  text: {color: '#475569'},
})

const own = StyleSheet.create({
  content: {gap: 10},
  pager: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8},
  page: {
    flexShrink: 1,
    color: '#475569',
    fontSize: 12,
    lineHeight: 17,
    fontWeight: '700',
    textAlign: 'center',
  },
})
