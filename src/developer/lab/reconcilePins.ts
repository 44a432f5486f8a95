import {isHiddenPin} from '../../session/applyPinnedTransports'
import {fetchDeveloperPlaybackTransports} from '../../session/fetchDeveloperPlaybackTransports'
import {syncDeveloperPlaybackTransports} from '../api/operations'
import {labRecord} from './labRecord'
import {decisionKey, markSent, readDecisionKey, upsertDecisions} from './labState'

/**
 * Brings the lab and the apps of a company to one word: the backend gets the verdicts that it missed, and no others,
 * since somebody may have changed them since. Then the lab takes over what the backend knows.
 */
export async function reconcilePins(companyKey: string, isStillChosen: () => boolean): Promise<void> {
  const missed = Object.entries(labRecord.read().state.decisions).filter(
    ([key, {isUnsent}]) => isUnsent && readDecisionKey(key)?.companyKey === companyKey,
  )
  if (missed.length > 0) {
    await syncDeveloperPlaybackTransports(
      companyKey,
      missed.map(([key, {verdict, transport, name}]) => ({
        streamUrl: readDecisionKey(key)?.url ?? '',
        transport: verdict === 'fail' ? 'hidden' : transport,
        name,
        verdict,
      })),
    )
    labRecord.change(state => markSent(state, Object.fromEntries(missed)))
  }
  if (!isStillChosen()) return

  const before = labRecord.read().state.decisions
  const {items} = await fetchDeveloperPlaybackTransports(companyKey)
  if (!isStillChosen()) return
  const pins = items.flatMap(pin => {
    const {streamKey, transport, name} = pin
    const streamUrl = streamKey?.trim()
    const isHidden = isHiddenPin(pin)
    const mode = isHidden ? 'auto' : transport?.trim()
    if (!streamUrl || !mode) return []
    return [{streamUrl, transport: mode, verdict: isHidden ? 'fail' : 'ok', name: name ?? ''} as const]
  })
  if (pins.length === 0) return
  labRecord.change(state => {
    const news = pins.filter(({streamUrl, verdict, transport, name}) => {
      const key = decisionKey(companyKey, streamUrl)
      const known = state.decisions[key]
      // A verdict given while the answer was on its way is the newer one.
      if (known?.testedAt !== before[key]?.testedAt) return false
      // What is known already keeps its time, or it would count as newer than a verdict just given in another tab.
      return known?.verdict !== verdict || known.transport !== transport || known.name !== name
    })
    return news.length > 0 ? upsertDecisions(state, companyKey, news) : state
  })
}
