import {assertGraphql} from '../config/assertGraphql'
import {graphqlRequest} from '../config/graphqlRequest'

export type TvHeartbeatResult = {
  ok: boolean
  message?: string | null
  lastSeenAt?: string | null
  screenLimitReached?: boolean | null
  /** The server has closed this device's session. */
  revoked?: boolean | null
}

type TvHeartbeat = {
  companyKey: string
  deviceId: string
  deviceLabel?: string | null
  deviceType?: string | null
  liveChannelName?: string | null
  liveChannelCodec?: string | null
  /** The screen that this device has taken. */
  pantallaId?: string | number | null
  tvJwt?: string | null
}

/** Tells the backend that this device is still watching, and hears from it whether it may. */
export async function heartbeatTvScreenSession(beat: TvHeartbeat): Promise<TvHeartbeatResult> {
  const {companyKey, tvJwt} = beat
  const query = `mutation ($k: String!, $d: String!, $l: String, $t: String, $c: String, $codec: String, $pid: ID) {
    heartbeatTvScreenSession(
      companyKey: $k, deviceId: $d, deviceLabel: $l, deviceType: $t
      liveChannelName: $c, liveChannelCodec: $codec, pantallaId: $pid
    ) {
      ok message lastSeenAt screenLimitReached revoked
    }
  }`
  const variables = {
    k: companyKey,
    d: beat.deviceId,
    l: beat.deviceLabel || null,
    t: beat.deviceType || null,
    c: beat.liveChannelName?.trim() || null,
    codec: beat.liveChannelCodec?.trim() || null,
    // It belongs to the account that took it, which may not be signed in any more.
    pid: tvJwt && Number(beat.pantallaId) > 0 ? String(Number(beat.pantallaId)) : null,
  }
  const response = await graphqlRequest(query, variables, {companyKey, tvJwt})
  const data = assertGraphql<{heartbeatTvScreenSession: TvHeartbeatResult | null}>(response)
  return data.heartbeatTvScreenSession ?? {ok: false, message: 'Sin respuesta'}
}

/** Ends the session of a device: this one, or another of the same user. */
export async function logoutTvScreenSession(session: {
  companyKey: string
  deviceId: string
  tvJwt: string
  timeoutMs?: number
}): Promise<boolean> {
  const {companyKey, deviceId, tvJwt, timeoutMs} = session
  const query = 'mutation ($k: String!, $d: String!) {logoutTvScreenSession(companyKey: $k, deviceId: $d)}'
  const response = await graphqlRequest(query, {k: companyKey, d: deviceId}, {companyKey, tvJwt, timeoutMs})
  return Boolean(assertGraphql<{logoutTvScreenSession: boolean}>(response).logoutTvScreenSession)
}
