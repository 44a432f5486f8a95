import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {readMessage} from '../session/loadCompanyHome'
import {loginClienteTv} from '../session/loginClienteTv'
import {readTvRememberSessionAsync, writeTvRememberSession} from '../session/tvClientJwt'
import {getOrCreateTvDeviceId} from '../session/tvDevice'
import {useI18n} from '../ui/LanguageProvider'
import type {TextKey} from '../ui/translate'

/** A login that succeeded. The account's screen for this device is still to be chosen. */
export type PendingLogin = {token: string; rememberSession: boolean; deviceId: string}

type TvLoginInput = {
  companyKey: string
  /** The server's name of the company, under which the token will lie. */
  tokenKey: string
  /** Why the last session ended; shown until the next login. */
  sessionMessage: string
  onSuccess: (login: PendingLogin) => void
}

export function useTvLogin({companyKey, tokenKey, sessionMessage, onSuccess}: TvLoginInput) {
  const {t} = useI18n()
  const [loading, setLoading] = useState(false)
  const [error, setError] = useState(sessionMessage)
  const [rememberSession, setRememberSession] = useState(false)
  const isSwitchOn = useRef(false)
  const isSending = useRef(false)

  const turnSwitch = (isOn: boolean) => {
    isSwitchOn.current = isOn
    setRememberSession(isOn)
  }
  const turnAsStored = useEffectEvent(turnSwitch)
  useEffect(() => {
    let isAbandoned = false
    void readTvRememberSessionAsync(tokenKey).then(isRemembered => {
      if (!isAbandoned) turnAsStored(isRemembered)
    })
    return () => {
      isAbandoned = true
    }
  }, [tokenKey])

  const submit = async (usuarioCi: string, password: string) => {
    // Two presses come before the next drawing.
    if (isSending.current) return
    isSending.current = true
    setLoading(true)
    setError('')
    const answer = await logIn(companyKey, usuarioCi, password)
    // It may have been turned since the press.
    if ('token' in answer) onSuccess({...answer, rememberSession: isSwitchOn.current})
    else setError(answer.message || t(answer.reason))
    isSending.current = false
    setLoading(false)
  }

  return {
    loading,
    error,
    submit,
    rememberSession,
    onRememberSessionChange: (isRemembered: boolean) => {
      turnSwitch(isRemembered)
      writeTvRememberSession(tokenKey, isRemembered)
    },
  }
}

async function logIn(companyKey: string, usuarioCi: string, password: string) {
  try {
    const deviceId = await getOrCreateTvDeviceId()
    const answer = await loginClienteTv({companyKey, usuarioCi, password, deviceId})
    if (answer?.ok && answer.token) return {token: answer.token, deviceId}
    return explain(
      answer?.message,
      answer?.screenLimitReached ? 'tv.auth.errorScreenLimit' : 'tv.auth.errorInvalid',
    )
  } catch (failure) {
    return explain(readMessage(failure), 'tv.auth.errorServer')
  }
}

/** The server's own words, unless they are those of a fault of its program. */
function explain(
  message: string | null | undefined,
  reason: TextKey,
): {message?: string | null; reason: TextKey} {
  return /pwd is not defined/i.test(message ?? '')
    ? {message: '', reason: 'tv.auth.errorServer'}
    : {message, reason}
}
