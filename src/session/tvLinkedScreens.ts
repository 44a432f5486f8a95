/*
 * Asks which devices lie on which screens of an account, together with the counts for the whole
 * account. The answer passes assertGraphql and is then filled up, so that callers get a list and
 * four numbers even where the server leaves something out.
 */
import {assertGraphql} from '../config/assertGraphql'
import {graphqlRequest} from '../config/graphqlRequest'
import type {TvClientScreen} from './tvClientScreens'

export type TvScreenDevice = {
  id: string | number
  deviceId: string
  /** The user's name for the device. */
  deviceLabel?: string | null
  deviceType?: string | null
  lastIp?: string | null
  lastSeenAt?: string | null
  active: boolean
}

/**
 * `isCurrentDevice` is left out because the query below doesn't ask for it.
 */
export type TvLinkedScreen = Omit<TvClientScreen, 'isCurrentDevice'> & {
  activeDevices?: number | null
  devices?: TvScreenDevice[] | null
}

export type TvLinkedScreens = {
  screens: TvLinkedScreen[]
  allowedScreens: number
  activeScreens: number
  activeDevices: number
  unassignedDevices: number
}

export async function fetchTvLinkedScreens(companyKey: string, tvJwt: string): Promise<TvLinkedScreens> {
  const query = `query ($k: String!) {
    tvLinkedScreens(companyKey: $k) {
      allowedScreens activeScreens activeDevices unassignedDevices
      screens {
        id usuarioCi nombrePantalla dispositivo creadoEn actualizadoEn activeDevices
        devices {id deviceId deviceLabel deviceType lastIp lastSeenAt active}
      }
    }
  }`
  const response = await graphqlRequest(query, {k: companyKey}, {companyKey, tvJwt})
  const linked = assertGraphql<{tvLinkedScreens: Partial<TvLinkedScreens> | null}>(response).tvLinkedScreens
  // `|| 0` turns the NaN of a missing count into 0, and `linked?.` covers a null answer, which
  // gives no screens and four zeros.
  return {
    screens: Array.isArray(linked?.screens) ? linked.screens : [],
    allowedScreens: Number(linked?.allowedScreens) || 0,
    activeScreens: Number(linked?.activeScreens) || 0,
    activeDevices: Number(linked?.activeDevices) || 0,
    unassignedDevices: Number(linked?.unassignedDevices) || 0,
  }
}
