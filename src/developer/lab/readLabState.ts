/*
 * Parses the stored text and gives back a complete LabState, or null when the text is no JSON or
 * holds a falsy value such as null. Lists and their items are built anew with defaults for what is
 * missing. Decisions are checked one by one inside the parsed object, and only a damaged one costs
 * a new object.
 */
import {fillItem, type LabChannelDecision, type LabList, type LabState, toText} from './labState'

/** A record as some version of the lab, or somebody's hand, left it. What can't be used is left out or filled in. */
export function readLabState(text: string): LabState | null {
  let stored: Loose<LabState>
  try {
    stored = JSON.parse(text)
  } catch {
    return null
  }
  // A truthy value of the wrong kind, such as 5, gets past this and ends with no lists and no
  // decisions.
  if (!stored) return null
  return {
    lists: listObjects(stored.lists).map(readList),
    decisions: isObject(stored.decisions) ? mendDecisions(stored.decisions) : {},
    baseUrl: toText(stored.baseUrl),
  }
}

type Loose<Entry> = {[Name in keyof Entry]?: unknown} | null

const isObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null

const listObjects = (value: unknown): Record<string, unknown>[] =>
  Array.isArray(value) ? value.filter(isObject) : []

/** In place: there may be fifty thousand, and nearly all are as they should be. */
function mendDecisions(decisions: Record<string, unknown>): LabState['decisions'] {
  for (const key in decisions) {
    const decision = readDecision(decisions[key] as Loose<LabChannelDecision>)
    // A for...in walk allows the key being visited to be deleted, so no copy of the keys is
    // needed.
    if (!decision) delete decisions[key]
    else if (decision !== decisions[key]) decisions[key] = decision
  }
  return decisions as LabState['decisions']
}

function readDecision(value: Loose<LabChannelDecision>): LabChannelDecision | null {
  if (!value?.verdict) return null
  const {name, logo, transport, verdict, testedAt, isUnsent} = value
  const isSound =
    (verdict === 'ok' || verdict === 'fail') &&
    typeof name === 'string' &&
    typeof logo === 'string' &&
    typeof transport === 'string' &&
    typeof testedAt === 'string'
  // Handing back the very same object tells mendDecisions that there is nothing to write.
  if (isSound) return value as LabChannelDecision
  return {
    name: toText(name),
    logo: toText(logo),
    transport: toText(transport) || 'auto',
    verdict: verdict === 'ok' ? 'ok' : 'fail',
    testedAt: toText(testedAt),
    ...(isUnsent === true && {isUnsent}),
  }
}

/**
 * The index counts only the entries that are objects: [null, {}] gives one list, with id lst_0 and
 * name "Lista 1".
 */
function readList(list: Record<string, unknown>, index: number): LabList {
  const publicUrl = toText(list.publicUrl)
  return {
    id: toText(list.id) || `lst_${index}`,
    name: toText(list.name) || `Lista ${index + 1}`,
    createdAt: toText(list.createdAt),
    items: listObjects(list.items).flatMap((item, place) => {
      const tvgId = toText(item.tvgId)
      const filled = {id: toText(item.id) || `itm_${place}`, ...fillItem(item), ...(tvgId && {tvgId})}
      // An item without an address is dropped after its place was counted, so made-up ids may skip
      // a number: itm_0, itm_2.
      return filled.url ? [filled] : []
    }),
    ...(publicUrl && {publicUrl}),
  }
}
