/*
 * Lets TV viewers in: tells how a company admits them, signs them in and changes their password. A
 * login passes the password check, then the screen limit, and then receives a token that is kept
 * in the state with its company, login and device. Later calls are matched against that entry, not
 * against what the token says.
 */
import {randomBytes, randomInt} from 'node:crypto'
import {isFull, openDevice} from '../data/deviceRules'
import {judgeIp} from '../data/ipRules'
import {findCompany} from '../data/state'
import {type Call, requireCompany, requireSession} from './call'

/**
 * 30 days, which is 2,592,000 seconds.
 */
const tokenLifeSec = 30 * 86_400

/** A JWT as far as the client reads it. Nobody checks the signature: the backend remembers its tokens. */
function makeToken(sub: string): string {
  const encode = (value: unknown) => Buffer.from(JSON.stringify(value)).toString('base64url')
  const exp = Math.floor(Date.now() / 1000) + tokenLifeSec
  const payload = {sub, exp, jti: randomInt(2 ** 47)}
  return `${encode({alg: 'HS256', typ: 'JWT'})}.${encode(payload)}.${randomBytes(32).toString('base64url')}`
}

interface LoginInput {
  companyKey: string
  usuarioCi: string
  password: string
  deviceId?: string | null
}

export const accessOperations = {
  companyAccessBootstrap({companyKey}: {companyKey: string}, {state, ip}: Call) {
    const company = findCompany(state, companyKey)
    // An unknown key gets an ordinary answer with a reason, not an error, so the caller can show
    // it.
    if (!company) {
      const reason = `No hay ninguna empresa con la clave «${companyKey.trim()}».`
      return {companyKey: null, authType: 'NOT_FOUND', ipAllowed: true, reason}
    }
    const types: Record<string, string> = {open: 'OPEN', login: 'USER_LOGIN', whitelist: 'IP_VALIDATION'}
    const {allowed, reason} = judgeIp(company, ip)
    return {companyKey: company.companyToken, authType: types[company.authMode], ipAllowed: allowed, reason}
  },

  loginClienteTv({companyKey, usuarioCi, password, deviceId = null}: LoginInput, {state, ip}: Call) {
    const company = requireCompany(state, companyKey)
    const name = usuarioCi.trim().toLowerCase()
    const login = company.logins.find(known => known.usuarioCi.toLowerCase() === name)
    // A login whose password is null can't sign in with any password.
    if (!login || login.password === null || login.password !== password) {
      return {ok: false, screenLimitReached: false}
    }
    // Asked only after the password has matched, so a wrong password never reveals that the
    // screens are full.
    if (isFull(company, login, deviceId)) return {ok: false, screenLimitReached: true}

    const token = makeToken(login.usuarioCi)
    // Milliseconds, for comparison with `Date.now()`; the token's own `exp` is in seconds.
    const expiresAtMs = Date.now() + tokenLifeSec * 1000
    state.tokens.set(token, {company, login, deviceId, expiresAtMs})
    // Without a device id the viewer gets a token, but no screen is taken up.
    if (deviceId) openDevice(company, login, deviceId, ip)
    return {ok: true, token, expiresInSec: tokenLifeSec, screenLimitReached: false}
  },

  changeTvClientPassword(
    {currentPassword, newPassword}: {currentPassword: string; newPassword: string},
    call: Call,
  ) {
    const {login} = requireSession(call)
    if (login.password !== currentPassword)
      return {ok: false, message: 'La contraseña actual no es correcta.'}
    login.password = newPassword
    return {ok: true}
  },
}
