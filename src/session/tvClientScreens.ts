/*
 * Asks the server about the named screens of a TV user's account and hands back plain values. A
 * call puts its variables together, sends them through graphqlRequest with the session's company
 * key and token, and has assertGraphql take the data out of the response. Nothing is kept between
 * calls, so the caller passes the session each time. A new screen takes two steps in order: create
 * it, then activate it for this device.
 */
import {assertGraphql} from '../config/assertGraphql'
import {graphqlRequest} from '../config/graphqlRequest'

/** One named screen of the TV user's account. */
export type TvClientScreen = {
  id: string | number
  usuarioCi?: string | null
  nombrePantalla: string
  /** What the server knows of the device that last took the screen. */
  dispositivo?: string | null
  creadoEn?: string | null
  actualizadoEn?: string | null
  isCurrentDevice?: boolean | null
}

/**
 * A full account can be told here as data, with `screenLimitReached` beside the two counts, so a
 * caller has to look at `ok` and not only catch errors.
 */
export type TvScreenActivation = {
  ok: boolean
  message?: string | null
  screenLimitReached?: boolean | null
  allowedScreens?: number | null
  activeSessions?: number | null
  screen?: TvClientScreen | null
}

type Session = {companyKey: string; tvJwt: string}

/**
 * Shared by the list and by both mutations that answer a screen. A field added to TvClientScreen
 * has to be added here too, or it stays undefined.
 */
const SCREEN_FIELDS = 'id usuarioCi nombrePantalla dispositivo creadoEn actualizadoEn isCurrentDevice'

export async function fetchTvClientScreens({companyKey, tvJwt}: Session): Promise<TvClientScreen[]> {
  const query = `query ($companyKey: String) {tvClientScreens(companyKey: $companyKey) {${SCREEN_FIELDS}}}`
  // An empty key goes as null in the variables, which the nullable `String` allows, but unchanged
  // in the session.
  const response = await graphqlRequest(query, {companyKey: companyKey || null}, {companyKey, tvJwt})
  const screens = assertGraphql<{tvClientScreens: TvClientScreen[]}>(response).tvClientScreens
  return Array.isArray(screens) ? screens : []
}

export async function createTvClientScreen(
  screen: Session & {deviceId: string; nombrePantalla: string},
): Promise<TvClientScreen | null> {
  const {companyKey, tvJwt, deviceId, nombrePantalla} = screen
  const query = `mutation ($companyKey: String!, $deviceId: String!, $nombrePantalla: String!) {
    createTvClientScreen(companyKey: $companyKey, deviceId: $deviceId, nombrePantalla: $nombrePantalla) {
      ${SCREEN_FIELDS}
    }
  }`
  const variables = {companyKey, deviceId: trim(deviceId), nombrePantalla: trim(nombrePantalla)}
  const response = await graphqlRequest(query, variables, {companyKey, tvJwt})
  return assertGraphql<{createTvClientScreen: TvClientScreen | null}>(response).createTvClientScreen ?? null
}

/** This device takes a screen: by its id, or by id and name right after creating it. */
export async function activateTvClientScreen(
  screen: Session & {deviceId: string; screenId?: string | number | null; nombrePantalla?: string | null},
): Promise<TvScreenActivation | null> {
  const {companyKey, tvJwt, deviceId, screenId, nombrePantalla} = screen
  const query = `mutation ($companyKey: String!, $deviceId: String!, $screenId: ID, $nombrePantalla: String) {
    activateTvClientScreen(
      companyKey: $companyKey, deviceId: $deviceId, screenId: $screenId, nombrePantalla: $nombrePantalla
    ) {
      ok message screenLimitReached allowedScreens activeSessions screen {${SCREEN_FIELDS}}
    }
  }`
  // `== null` keeps null and undefined as null, while the id 0 is still sent as '0' and a name of
  // blanks as ''.
  const variables = {
    companyKey,
    deviceId: trim(deviceId),
    screenId: screenId == null ? null : String(screenId),
    nombrePantalla: nombrePantalla == null ? null : trim(nombrePantalla),
  }
  const response = await graphqlRequest(query, variables, {companyKey, tvJwt})
  const data = assertGraphql<{activateTvClientScreen: TvScreenActivation | null}>(response)
  return data.activateTvClientScreen ?? null
}

export async function deleteTvClientScreen(screen: Session & {screenId: string | number}): Promise<boolean> {
  const {companyKey, tvJwt, screenId} = screen
  const query = `mutation ($companyKey: String!, $screenId: ID!) {
    deleteTvClientScreen(companyKey: $companyKey, screenId: $screenId)
  }`
  const response = await graphqlRequest(query, {companyKey, screenId: trim(screenId)}, {companyKey, tvJwt})
  // Only a literal true counts as deleted; null or a missing field answers false.
  return assertGraphql<{deleteTvClientScreen: boolean}>(response).deleteTvClientScreen === true
}

/**
 * Null and undefined become '', and a number becomes text: 7 gives '7'.
 */
function trim(value: unknown) {
  return String(value ?? '').trim()
}
