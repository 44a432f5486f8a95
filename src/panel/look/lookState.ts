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

export type LookTexts = {
  /** The look's name. */
  tema: string
  /** The welcome text. */
  mensaje: string
}

export type Personalization = LookTexts & {themeForm: ThemeForm}

export type LookState = {
  /** What the editors show, with everything that isn't saved yet. */
  edited: Personalization
  /** What the server holds, as far as this panel knows. */
  baseline: Personalization
  /** Of the company's own record, which a deleted look leaves as it is. */
  companyTexts: LookTexts
  temaActual: HomeTheme | null
  temasDisponibles: readonly string[]
  /** Without a look that was really read, a save would write defaults over the company's own. */
  isLoaded: boolean
  /** The company has no look yet: its first one is saved whole. */
  isFirstLook: boolean
}

type CompanyRecord = Pick<Client, 'tema' | 'mensaje'>

function readTexts({tema, mensaje}: CompanyRecord): LookTexts {
  return {tema: tema || 'default', mensaje: mensaje ?? ''}
}

export function startLook(company: CompanyRecord): LookState {
  const companyTexts = readTexts(company)
  const empty = {...companyTexts, themeForm: createDefaultThemeForm()}
  return {
    edited: empty,
    baseline: empty,
    companyTexts,
    temaActual: null,
    temasDisponibles: [],
    isLoaded: false,
    isFirstLook: false,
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
  const record = mergePanelTemaRecords(server, stored)
  const known = takeMissingWelcome(state, server?.welcomeText)
  return {...takeRecord(known, record, known.baseline, labels), isLoaded: true, isFirstLook: !server}
}

/** Viewers are greeted with the look's text: a company without one of its own couldn't empty it otherwise. */
function takeMissingWelcome(state: LookState, mensaje: string | null | undefined): LookState {
  const {companyTexts, baseline} = state
  return !companyTexts.mensaje && mensaje
    ? takeSavedTexts(state, baseline, {...companyTexts, mensaje})
    : state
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

/** Only what was sent comes back into the form; what else was changed, before or since, stays changed. */
export function takeSavedLook(state: LookState, sent: Partial<ThemeForm>, answer: TemaEmpresa): LookState {
  const temaActual = {...state.temaActual, ...answer}
  const themeForm = mapTemaEmpresaToThemeForm(temaActual)
  const before = {...state.baseline.themeForm, ...sent}
  return {
    ...state,
    baseline: {...state.baseline, themeForm},
    edited: {...state.edited, themeForm: keepEdits(themeForm, before, state.edited.themeForm)},
    temaActual,
    isFirstLook: false,
  }
}

/** `before`: as they were edited when the company's were asked for. */
export function takeSavedTexts(state: LookState, before: LookTexts, company: CompanyRecord): LookState {
  const companyTexts = readTexts({...company, mensaje: company.mensaje || state.temaActual?.welcomeText})
  const {themeForm, tema, mensaje} = state.edited
  const sent = {tema: before.tema, mensaje: before.mensaje}
  return {
    ...state,
    companyTexts,
    baseline: {...state.baseline, ...companyTexts},
    edited: {themeForm, ...keepEdits(companyTexts, sent, {tema, mensaje})},
  }
}

/** `before`: what was edited when the deletion was asked for; it goes, what came since stays. */
export function takeDeletedLook(state: LookState, before: Personalization, answer: TemaEmpresa): LookState {
  const baseline = {tema: 'default', mensaje: '', themeForm: mapTemaEmpresaToThemeForm(answer)}
  return {
    ...state,
    baseline,
    edited: keepEdits(baseline, before, state.edited),
    temaActual: {channelsList: state.temaActual?.channelsList, ...answer},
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

/** As the company's record and the look take them: an emptied text is null. */
export function listTextsToSave({edited, companyTexts, isFirstLook}: LookState) {
  const isWelcomeChanged = edited.mensaje !== companyTexts.mensaje
  const mensaje = edited.mensaje.trim() ? edited.mensaje : null
  return {
    company: {
      ...(edited.tema !== companyTexts.tema && {tema: edited.tema}),
      ...(isWelcomeChanged && {mensaje}),
    },
    look: isWelcomeChanged || isFirstLook ? {welcomeText: mensaje?.trim() ?? null} : {},
  }
}
