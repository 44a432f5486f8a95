import {useEffect, useRef, useState} from 'react'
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
  /** Why the last session ended; shown until the next login. */
  sessionMessage: string
  onSuccess: (login: PendingLogin) => void
}

export function useTvLogin({companyKey, sessionMessage, onSuccess}: TvLoginInput) {
  const {t} = useI18n()
  const [loading, setLoading] = useState(false)
  const [error, setError] = useState(sessionMessage)
  const [rememberSession, setRememberSession] = useState(false)
  const isSending = useRef(false)

  useEffect(() => {
    let isAbandoned = false
    void readTvRememberSessionAsync(companyKey).then(isRemembered => {
      if (!isAbandoned) setRememberSession(isRemembered)
    })
    return () => {
      isAbandoned = true
    }
  }, [companyKey])

  const submit = async (usuarioCi: string, password: string) => {
    // Two presses come before the next drawing.
    if (isSending.current) return
    isSending.current = true
    setLoading(true)
    setError('')
    const answer = await logIn(companyKey, usuarioCi, password)
    if ('token' in answer) onSuccess({...answer, rememberSession})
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
      setRememberSession(isRemembered)
      writeTvRememberSession(companyKey, isRemembered)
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
