import {isLostChange, LOST_CHANGE} from '../../config/lostChanges'
import {readErrorMessage} from '../../config/readErrorMessage'
import {isBrowser} from '../../platform/device'
import {devTransportLabel} from '../../playback/transportModes'
import {type HealthProbeResult, saveDeveloperPlaybackTransport} from '../api/operations'
import {labRecord} from './labRecord'
import {decisionKey, markSent, upsertDecision} from './labState'

type Verdict = {
  companyKey: string
  channel: HealthProbeResult
  /** The mode that was tried, or "auto" while nothing has shown the stream. */
  transport: string
  verdict: 'ok' | 'fail'
}

/** Notes the verdict here and tells the company's apps. Answers what came of it. */
export async function giveVerdict({companyKey, channel, transport, verdict}: Verdict): Promise<string> {
  const {logo, logoUrl, streamType} = channel
  const name = channel.name ?? ''
  const streamUrl = channel.streamUrl ?? ''
  const isForApps = verdict === 'fail' || transport !== 'auto'
  const key = decisionKey(companyKey, streamUrl)
  const advice = 'AUTO no fija un codec en las apps. Elija HLS·AAC, TS·FULL, etc. y pulse FUNCIONA ASÍ.'
  // The apps aren't told of it and go on hiding the channel: it doesn't count as working here either.
  if (!isForApps && labRecord.read().state.decisions[key]?.verdict === 'fail') {
    return `${advice} Hasta entonces sigue en FALLA.`
  }
  labRecord.change(state =>
    upsertDecision(state, companyKey, streamUrl, {
      ...{name, transport, verdict},
      logo: logo || logoUrl || '',
      // Until the backend has it: whoever closes the page before that sends it with the company's next choice.
      ...(isForApps && {isUnsent: true}),
    }),
  )
  if (!isForApps) return advice
  const written = {[key]: labRecord.read().state.decisions[key]}
  try {
    await saveDeveloperPlaybackTransport({
      ...{companyKey, streamUrl, transport, name, verdict},
      streamType: streamType ?? undefined,
    })
  } catch (error) {
    const isKept = labRecord.store() && isBrowser
    if (isKept && isLostChange(error)) return `Guardado en este navegador. ${LOST_CHANGE}`
    const place = isKept ? 'Guardado en este navegador, pero no' : 'No se guardó en este navegador ni'
    const reason = readErrorMessage(error, 'error de red').replace(/\.$/, '')
    return `${place} se aplicó a las apps: ${reason}.`
  }
  labRecord.change(state => markSent(state, written))
  return verdict === 'ok'
    ? `Fijado para las apps: "${name}" → ${devTransportLabel(transport)}.`
    : `No se verá en las apps de esta empresa: "${name}".`
}
