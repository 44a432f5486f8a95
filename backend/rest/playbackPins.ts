/*
 * Reads and saves the pins of one company. A GET lists them with the settings of the validated
 * catalogue; a POST stores one pin or many and may change these settings in the same call. Pins
 * are kept in a map by stream key, so saving a stream again replaces its pin.
 */
import type {Pin} from '../data/company.types'
import {findCompany} from '../data/state'
import {json, type Reply} from '../reply'
import type {RestRequest} from './rest.types'

const textOrNull = (value: unknown) => (typeof value === 'string' ? value : null)

function toPin(item: Record<string, unknown>): Pin {
  return {
    streamKey: String(item.streamUrl ?? item.streamKey ?? ''),
    transport: textOrNull(item.transport),
    verdict: textOrNull(item.verdict),
    name: textOrNull(item.name),
    streamType: textOrNull(item.streamType),
  }
}

/** Streams that the operator pinned to a transport, hid or declared good. The TV client applies them at home. */
export function answerPins({method, url, body, state}: RestRequest): Reply | undefined {
  // The address wins over the body when both name a company.
  const company = findCompany(state, url.searchParams.get('companyKey') ?? String(body.companyKey ?? ''))
  if (!company) return json({ok: false, error: 'Empresa no encontrada'})
  const {pins} = company

  if (method === 'GET') {
    const items = Array.from(pins.items.values(), ({streamKey, transport, verdict, name}) => {
      return {streamKey, transport, verdict, name}
    })
    const {useValidatedCatalog, validatedKinds} = pins
    return json({ok: true, items, useValidatedCatalog, validatedKinds})
  }
  if (method !== 'POST') return undefined

  // A body without a list counts as a single pin if it has a `streamUrl`; otherwise there is
  // nothing to save, though the settings may still change.
  const items: unknown[] = Array.isArray(body.items) ? body.items : body.streamUrl ? [body] : []
  // `Object` turns null or a number into an object, so that `toPin` can read it; without a key it
  // is then dropped.
  const saved = items.map(item => toPin(Object(item))).filter(({streamKey}) => streamKey)
  // Deleted first, so that the last one saved is also the last one listed.
  for (const pin of saved) {
    pins.items.delete(pin.streamKey)
    pins.items.set(pin.streamKey, pin)
  }
  if (body.applyValidatedCatalog === true) {
    pins.useValidatedCatalog = true
    pins.validatedKinds = Array.isArray(body.kinds) ? body.kinds.map(String) : []
    const count = (wanted: string) => saved.filter(({verdict}) => verdict === wanted).length
    // Counts by verdict, so a pin with another verdict is stored but appears in neither number.
    return json({ok: true, saved: count('ok'), hidden: count('fail')})
  }
  // Only a real boolean changes the setting; a missing field leaves it alone.
  if (typeof body.useValidatedCatalog === 'boolean') pins.useValidatedCatalog = body.useValidatedCatalog
  return json({ok: true, saved: saved.length})
}
