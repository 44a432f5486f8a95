import type {HomeTheme, TemaEmpresa} from '../../theme/homeTheme'
import {nameInRecord} from '../../theme/lookFields'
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
  /** The look's name. */
  tema: string
  /** The welcome text. */
  mensaje: string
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
  /** An older backend doesn't tell them: unless they are changed, a save would clear them. */
  untold: readonly ThemeFieldName[]
}

export function startLook({tema, mensaje}: Pick<Client, 'tema' | 'mensaje'>): LookState {
  const empty = {tema: tema || 'default', mensaje: mensaje ?? '', themeForm: createDefaultThemeForm()}
  return {
    edited: empty,
    baseline: empty,
    temaActual: null,
    temasDisponibles: [],
    isLoaded: false,
    untold: [],
  }
}

export type LookChange = {tema?: string; mensaje?: string; themeForm?: ThemePatch}

export function editLook(state: LookState, {themeForm, ...texts}: LookChange): LookState {
  const form = state.edited.themeForm
  const edited = {...state.edited, ...texts, themeForm: themeForm ? patchThemeForm(form, themeForm) : form}
  return {...state, edited}
}

/** Back to what the server holds. */
export function resetLook(state: LookState): LookState {
  return {...state, edited: state.baseline}
}

/** What this browser kept of the last save fills in what an older backend doesn't tell. */
export function takeLoadedLook(
  state: LookState,
  server: TemaEmpresa | null,
  stored: HomeTheme | null,
  labels: readonly string[],
): LookState {
  const untold = server
    ? themeFieldNames.filter(name => !(nameInRecord(name, themeFields[name]) in server))
    : []
  const record = mergePanelTemaRecords(server, stored)
  return {...takeRecord(state, record, state.baseline, labels), isLoaded: true, untold}
}

/** The kept copy can be looked at, not saved. A look that was read before stays. */
export function takeFailedLoad(
  state: LookState,
  stored: HomeTheme | null,
  labels: readonly string[],
): LookState {
  return state.isLoaded ? state : takeRecord(state, stored, state.baseline, labels)
}

function takeRecord(
  state: LookState,
  record: HomeTheme | null,
  before: Personalization,
  labels: readonly string[],
): LookState {
  const baseline = {...state.baseline, themeForm: mapTemaEmpresaToThemeForm(record)}
  const recordLabel = record && makeThemeLabel(record.appName, record.updatedAt)
  return {
    ...state,
    baseline,
    edited: keepEdits(baseline, before, state.edited),
    temaActual: record,
    temasDisponibles: joinThemeLabels(...labels, baseline.tema, recordLabel),
  }
}

export type SentLook = {tema?: string; mensaje?: string; themeForm: Partial<ThemeForm>}

/** Only what was sent comes back into the form; what else was changed, before or since, stays changed. */
export function takeSavedLook(state: LookState, sent: SentLook, answer: TemaEmpresa): LookState {
  const {tema = state.baseline.tema, mensaje = state.baseline.mensaje} = sent
  const temaActual = {...state.temaActual, ...answer}
  const baseline = {tema, mensaje, themeForm: mapTemaEmpresaToThemeForm(temaActual)}
  const before = {tema, mensaje, themeForm: {...state.baseline.themeForm, ...sent.themeForm}}
  return {
    ...state,
    baseline,
    edited: keepEdits(baseline, before, state.edited),
    temaActual,
    untold: state.untold.filter(name => !(name in sent.themeForm)),
  }
}

/** `before`: what was edited when the deletion was asked for; it goes, what came since stays. */
export function takeDeletedLook(state: LookState, before: Personalization, answer: TemaEmpresa): LookState {
  const baseline = {tema: 'default', mensaje: '', themeForm: mapTemaEmpresaToThemeForm(answer)}
  return {
    baseline,
    edited: keepEdits(baseline, before, state.edited),
    temaActual: {channelsList: state.temaActual?.channelsList, ...answer},
    temasDisponibles: ['default'],
    isLoaded: true,
    untold: [],
  }
}

/** What a save of the whole look sends. The maintenance screen has a save of its own. */
export function listFieldsToSave({edited, baseline, untold}: LookState): ThemeFieldName[] {
  const isChanged = (name: ThemeFieldName) => {
    const {write} = themeFields[name]
    return write(edited.themeForm[name]) !== write(baseline.themeForm[name])
  }
  return themeFieldNames.filter(
    name => name !== 'notificationsConfig' && (!untold.includes(name) || isChanged(name)),
  )
}
