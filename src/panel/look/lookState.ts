import {normalizeLiveCategoriesConfig, resolvePanelLiveCategoriesConfig} from '../../catalog/liveCategories'
import {getSortedLiveChannels} from '../../live/getSortedLiveChannels'
import type {HomeTheme, TemaEmpresa} from '../../theme/homeTheme'
import {mergePanelTemaRecords} from '../../theme/mergePanelTemaRecords'
import type {Client} from '../companyOperations'
import {keepEdits} from './keepEdits'
import {
  createDefaultThemeForm,
  mapTemaEmpresaToThemeForm,
  patchThemeForm,
  type ThemeFieldName,
  type ThemeForm,
  type ThemePatch,
  themeFieldNames,
  themeFields,
} from './themeForm'
import {joinThemeLabels, makeThemeLabel} from './themeLabels'

export type Personalization = {
  /** The look's name. It stands in the company's record. */
  tema: string
  themeForm: ThemeForm
}

export type LookState = {
  /** What the editors show, with everything that isn't saved yet. */
  edited: Personalization
  /** What the server holds, as far as this panel knows. */
  baseline: Personalization
  temaActual: HomeTheme | null
  temasDisponibles: readonly string[]
  /** Without a look that was really read, a save would write defaults over the company's own. */
  isLoaded: boolean
  /** The company has no look yet: its first one is saved whole. */
  isFirstLook: boolean
}

type CompanyRecord = Pick<Client, 'tema'>

export function startLook({tema}: CompanyRecord): LookState {
  const empty = {tema: tema || 'default', themeForm: createDefaultThemeForm()}
  return {
    edited: empty,
    baseline: empty,
    temaActual: null,
    temasDisponibles: [],
    isLoaded: false,
    isFirstLook: false,
  }
}

export type LookChange = {tema?: string; themeForm?: ThemePatch}

export function editLook(state: LookState, {themeForm, ...name}: LookChange): LookState {
  const form = state.edited.themeForm
  const edited = {...state.edited, ...name, themeForm: themeForm ? patchThemeForm(form, themeForm) : form}
  return {...state, edited}
}

/** A look that was read alone says nothing about its catalog, not even that there is none. */
export function knowsCatalog({isLoaded, temaActual}: LookState): boolean {
  if (!isLoaded || !temaActual) return isLoaded
  return temaActual.channelsCatalog !== undefined || temaActual.channelsList !== undefined
}

/** Back to what the server holds, without the maintenance screen: it has a page and a save of its own. */
export function resetLook(state: LookState): LookState {
  const {notificationsConfig} = state.edited.themeForm
  return editLook({...state, edited: state.baseline}, {themeForm: {notificationsConfig}})
}

/** What is known already fills in what the server wasn't asked for, and what an older backend doesn't tell. */
export function takeLoadedLook(
  state: LookState,
  server: TemaEmpresa | null,
  known: HomeTheme | null,
  labels: readonly string[],
): LookState {
  const record = mergePanelTemaRecords(server, known)
  return {...takeRecord(state, record, labels), isLoaded: true, isFirstLook: !server}
}

/** The kept copy can be looked at, not saved. A look that was read before stays. */
export function takeFailedLoad(
  state: LookState,
  stored: HomeTheme | null,
  labels: readonly string[],
): LookState {
  return state.isLoaded ? state : takeRecord(state, stored, labels)
}

function takeRecord(state: LookState, record: HomeTheme | null, labels: readonly string[]): LookState {
  const next = {
    ...state,
    baseline: {...state.baseline, themeForm: mapTemaEmpresaToThemeForm(record)},
    temaActual: record,
  }
  const {baseline} = next
  const recordLabel = record && makeThemeLabel(record.appName, record.updatedAt)
  return {
    ...next,
    edited: keepLookEdits(next, state),
    temasDisponibles: joinThemeLabels(...labels, baseline.tema, recordLabel),
  }
}

/** What the server holds by now, with everything laid over it that was changed from what it held `before`. */
function keepLookEdits(next: LookState, before: LookState): Personalization {
  if (!isFieldEdited(before, 'liveCategories'))
    return keepEdits(next.baseline, before.baseline, before.edited)
  return keepEdits(withListRows(next), withListRows(before), before.edited)
}

/** Whoever edits a company's first rows began with those of its list, and so did a colleague who has saved some since. */
function withListRows({baseline, temaActual}: LookState): Personalization {
  const {config} = resolveRows(baseline, temaActual)
  // As an edit leaves them: untouched ones are told by that.
  const liveCategories = normalizeLiveCategoriesConfig(config)
  return {...baseline, themeForm: {...baseline.themeForm, liveCategories}}
}

function resolveRows({themeForm}: Personalization, record: HomeTheme | null) {
  const channels = getSortedLiveChannels(record?.channelsCatalog)
  return resolvePanelLiveCategoriesConfig(themeForm.liveCategories, channels)
}

/**
 * Where the company never chose rows of its own, viewers and panel see those of its list. Only here do they become the
 * company's: they would outlive the list.
 */
export function takeListRows(state: LookState): LookState {
  const {config, source} = resolveRows(state.edited, state.temaActual)
  return source === 'playlist' ? editLook(state, {themeForm: {liveCategories: config}}) : state
}

/** As it was edited when a save began, over what is known by now: what was typed since may be half a word. */
export function takeEditedBefore(state: LookState, before: LookState): LookState {
  return {...state, edited: keepLookEdits(state, before)}
}

/** Only what was sent comes back into the form; what else was changed, before or since, stays changed. */
export function takeSavedLook(state: LookState, sent: Partial<ThemeForm>, answer: TemaEmpresa): LookState {
  const temaActual = {...state.temaActual, ...answer}
  const themeForm = mapTemaEmpresaToThemeForm(temaActual)
  const before = {...state, baseline: {...state.baseline, themeForm: {...state.baseline.themeForm, ...sent}}}
  const next = {...state, baseline: {...state.baseline, themeForm}, temaActual, isFirstLook: false}
  return {...next, edited: keepLookEdits(next, before)}
}

/** `sent`: as it was edited when the company's was asked for. */
export function takeSavedName(state: LookState, sent: string, company: CompanyRecord): LookState {
  const tema = company.tema || 'default'
  return {
    ...state,
    baseline: {...state.baseline, tema},
    edited: {...state.edited, tema: keepEdits(tema, sent, state.edited.tema)},
  }
}

/** `before`: what was edited when the deletion was asked for; it goes, what came since stays. */
export function takeDeletedLook(state: LookState, before: Personalization, answer: TemaEmpresa): LookState {
  const baseline = {tema: 'default', themeForm: mapTemaEmpresaToThemeForm(answer)}
  const {channelsList, channelsCatalog} = state.temaActual ?? {}
  return {
    ...state,
    baseline,
    edited: keepEdits(baseline, before, state.edited),
    temaActual: {channelsList, channelsCatalog, ...answer},
    temasDisponibles: ['default'],
    isLoaded: true,
    isFirstLook: false,
  }
}

export function isFieldEdited({edited, baseline}: LookState, name: ThemeFieldName): boolean {
  const {write} = themeFields[name]
  return write(edited.themeForm[name]) !== write(baseline.themeForm[name])
}

/**
 * What a save of the look sends: a colleague may have changed the rest since it was read. The maintenance screen has a
 * save of its own.
 */
export function listFieldsToSave(state: LookState): ThemeFieldName[] {
  return themeFieldNames.filter(
    name => name !== 'notificationsConfig' && (state.isFirstLook || isFieldEdited(state, name)),
  )
}
