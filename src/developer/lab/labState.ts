/** What the operator found out about one stream of one company. */
export type LabChannelDecision = {
  name: string
  logo: string
  /** A transport mode, or "auto". */
  transport: string
  verdict: 'ok' | 'fail'
  testedAt: string
  /** The apps may not know of it: the backend hasn't confirmed it. */
  isUnsent?: true
}

export type LabListItem = {
  id: string
  name: string
  url: string
  logo: string
  groupTitle: string
  kind: string
  transport: string
  tvgId?: string
}

/** A playlist that the operator puts together. */
export type LabList = {
  id: string
  name: string
  createdAt: string
  items: LabListItem[]
  /** Where it can be loaded, once it was published. */
  publicUrl?: string
}

export type LabState = {
  lists: LabList[]
  /** By `decisionKey`. */
  decisions: Record<string, LabChannelDecision>
  /** Stands before relative and local addresses in exports. */
  baseUrl: string
}

export type DecisionInput = Partial<Omit<LabChannelDecision, 'testedAt'>>
export type ListItemInput = Partial<Omit<LabListItem, 'id' | 'tvgId'>>

export const MAX_LISTS = 50
export const LAB_GROUP = 'Tovix Lab'
export const EMPTY_LAB: LabState = {lists: [], decisions: {}, baseUrl: ''}

export const toText = (value: unknown) => String(value ?? '').trim()
const nowIso = () => new Date().toISOString()

export const decisionKey = (companyKey: string, streamUrl: string) => `${companyKey}::${toText(streamUrl)}`

/** The company and the stream of a decision's key; null for a key that lacks one of them. */
export function readDecisionKey(key: string) {
  const at = key.indexOf('::')
  const [companyKey, url] = [key.slice(0, at), key.slice(at + 2)]
  return at > 0 && url ? {companyKey, url} : null
}

/** Several at once: a company's pins may be thousands. */
export function upsertDecisions(
  state: LabState,
  companyKey: string,
  inputs: readonly (DecisionInput & {streamUrl: string})[],
): LabState {
  const decisions = {...state.decisions}
  const testedAt = nowIso()
  for (const {streamUrl, name, logo, transport, verdict, isUnsent} of inputs) {
    const key = decisionKey(companyKey, streamUrl)
    decisions[key] = {
      name: toText(name),
      logo: toText(logo || decisions[key]?.logo),
      transport: transport || 'auto',
      verdict: verdict === 'ok' ? 'ok' : 'fail',
      testedAt,
      ...(isUnsent && {isUnsent}),
    }
  }
  return {...state, decisions}
}

export const upsertDecision = (
  state: LabState,
  companyKey: string,
  streamUrl: string,
  input: DecisionInput,
): LabState => upsertDecisions(state, companyKey, [{...input, streamUrl}])

export function removeDecision(state: LabState, companyKey: string, streamUrl: string): LabState {
  const {[decisionKey(companyKey, streamUrl)]: _, ...decisions} = state.decisions
  return {...state, decisions}
}

/** Notes that the backend knows these decisions. One that was written anew meanwhile has its own news. */
export function markSent(state: LabState, written: LabState['decisions']): LabState {
  const decisions = {...state.decisions}
  for (const [key, decision] of Object.entries(written)) {
    if (decisions[key]?.testedAt !== decision.testedAt) continue
    const {isUnsent, ...rest} = decision
    decisions[key] = rest
  }
  return {...state, decisions}
}

/** Without the verdicts that the backend knows too: they come back when their company is chosen. */
export function dropKnownDecisions(decisions: LabState['decisions']): LabState['decisions'] {
  const unknown: LabState['decisions'] = {}
  for (const key in decisions) {
    const {isUnsent, verdict, transport} = decisions[key]
    if (isUnsent || (verdict === 'ok' && transport === 'auto')) unknown[key] = decisions[key]
  }
  return unknown
}

type CreatedList = {state: LabState; list: LabList; error: ''} | {state: LabState; list: null; error: string}

export function createList(state: LabState, name: string): CreatedList {
  const refuse = (error: string): CreatedList => ({state, list: null, error})
  const trimmed = toText(name)
  if (!trimmed) return refuse('Escriba un nombre para la lista.')
  if (state.lists.some(list => list.name.toLowerCase() === trimmed.toLowerCase())) {
    return refuse('Ya existe una lista con ese nombre.')
  }
  if (state.lists.length >= MAX_LISTS) {
    return refuse(`Ya hay ${MAX_LISTS} listas, el máximo. Borre una para crear otra.`)
  }
  const list: LabList = {
    id: `lst_${Date.now()}_${randomText(6)}`,
    name: trimmed,
    createdAt: nowIso(),
    items: [],
  }
  return {state: {...state, lists: [...state.lists, list]}, list, error: ''}
}

export const deleteList = (state: LabState, listId: string): LabState => ({
  ...state,
  lists: state.lists.filter(({id}) => id !== listId),
})

export function renameList(state: LabState, listId: string, name: string): LabState {
  const trimmed = toText(name)
  return trimmed ? changeList(state, listId, list => ({...list, name: trimmed})) : state
}

export const setListPublicUrl = (state: LabState, listId: string, url: string): LabState =>
  changeList(state, listId, list => ({...list, publicUrl: String(url ?? '')}))

export const removeItemFromList = (state: LabState, listId: string, itemId: string): LabState =>
  changeList(state, listId, list => ({...list, items: list.items.filter(({id}) => id !== itemId)}))

type AddedItem = {ok: true; error: ''; state: LabState} | {ok: false; error: string}

export function addItemToList(state: LabState, listId: string, item: ListItemInput): AddedItem {
  if (!toText(item.url)) return {ok: false, error: 'URL requerida.'}
  return {ok: true, error: '', state: addItemsToList(state, listId, [item])}
}

/** Leaves out what has no address and what the list has already. */
export function addItemsToList(state: LabState, listId: string, items: readonly ListItemInput[]): LabState {
  return changeList(state, listId, list => {
    const taken = new Set(list.items.map(({url}) => url))
    const added: LabListItem[] = []
    for (const item of items) {
      const url = toText(item.url)
      if (!url || taken.has(url)) continue
      taken.add(url)
      added.push({id: `itm_${Date.now()}_${++itemCount}_${randomText(4)}`, ...fillItem(item)})
    }
    return added.length ? {...list, items: [...list.items, ...added]} : list
  })
}

export const fillItem = (item: ListItemInput) => ({
  name: toText(item.name) || 'Canal sin nombre',
  url: toText(item.url),
  logo: toText(item.logo),
  groupTitle: toText(item.groupTitle) || LAB_GROUP,
  kind: toText(item.kind) || 'live',
  transport: toText(item.transport) || 'auto',
})

let itemCount = 0

const changeList = (state: LabState, listId: string, change: (list: LabList) => LabList): LabState => ({
  ...state,
  lists: state.lists.map(list => (list.id === listId ? change(list) : list)),
})

const randomText = (length: number) =>
  Array.from({length}, () => Math.floor(Math.random() * 36).toString(36)).join('')
