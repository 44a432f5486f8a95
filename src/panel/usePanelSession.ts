import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {log} from '../config/log'
import {readErrorMessage} from '../config/readErrorMessage'
import {listenToPageReturn} from '../platform/appState'
import {reloadPage} from '../platform/pageAddress'
import {tabStore} from '../platform/tabStore'
import {type OfficeTextKey, useOfficeI18n} from '../ui/console/useOfficeI18n'
import {type Client, getPanelSessionClient, loginPanelEmpresa} from './companyOperations'
import {keepEdits} from './look/keepEdits'

const STORAGE_KEY = 'tovix_panel_company_id'

export type LoginAnswer = {error?: string; clearPassword?: boolean}

/** Who is signed in to the panel. It lasts as long as the browser's tab. */
export function usePanelSession() {
  const {t} = useOfficeI18n()
  const [isBooting, setIsBooting] = useState(() => readStoredId() !== null)
  const [isSigningIn, setIsSigningIn] = useState(false)
  const [company, setCompany] = useState<Client | null>(null)
  const isOpen = useRef(true)

  useEffect(() => {
    isOpen.current = true
    const id = readStoredId()
    if (id !== null) {
      void restoreCompany(id).then(restored => {
        if (!isOpen.current) return
        setCompany(restored)
        setIsBooting(false)
      })
    }
    return () => {
      isOpen.current = false
    }
  }, [])

  // By the way back the page comes as it was left, whoever has signed in or out in its tab since.
  const onPageReturn = useEffectEvent(() => {
    if (!isBooting && readStoredId() !== (company?.id ?? null)) reloadPage()
  })
  useEffect(() => listenToPageReturn(() => onPageReturn()), [])

  const submitLogin = async (username: string, password: string): Promise<LoginAnswer> => {
    setIsSigningIn(true)
    const answer = await signIn(username, password)
    // Whoever left the panel meanwhile isn't signed in behind their back.
    if (!isOpen.current) return {}
    setIsSigningIn(false)
    if (!answer.company) return {error: answer.message || t(answer.key)}
    tabStore.set(STORAGE_KEY, String(answer.company.id))
    setCompany(answer.company)
    return {clearPassword: true}
  }

  const logoutPanel = () => {
    tabStore.remove(STORAGE_KEY)
    setCompany(null)
  }

  /** A late answer changes only the company that it is about. */
  const updateCompany = (id: number, fields?: Partial<Client> | null) =>
    setCompany(now => (now?.id === id ? {...now, ...fields} : now))

  /** Others change it too. What was saved here while it was being read stays. */
  const readCompanyAnew = async (): Promise<Client | null> => {
    if (!company) return null
    try {
      const read = await getPanelSessionClient(company.id)
      if (read) setCompany(now => (now?.id === read.id ? keepEdits(read, company, now) : now))
      return read
    } catch (error) {
      log.error('readCompanyAnew', error)
      return null
    }
  }

  return {isBooting, isSigningIn, company, submitLogin, logoutPanel, updateCompany, readCompanyAnew}
}

/** Also of a company that left the panel for the television. */
export const isPanelSignedIn = (id: number): boolean => readStoredId() === id

function readStoredId() {
  const id = Number.parseInt(tabStore.get(STORAGE_KEY) ?? '', 10)
  return Number.isNaN(id) ? null : id
}

async function restoreCompany(id: number) {
  try {
    const company = await getPanelSessionClient(id)
    if (company?.id) return company
  } catch (error) {
    log.error('panel session bootstrap', error)
  }
  tabStore.remove(STORAGE_KEY)
  return null
}

type SignIn = {company: Client} | {company?: undefined; message?: string | null; key: OfficeTextKey}

async function signIn(username: string, password: string): Promise<SignIn> {
  try {
    const answer = await loginPanelEmpresa({username: username.trim(), password})
    if (!answer) throw new Error('Error al iniciar sesión')
    const isLetIn = answer.ok !== false && answer.company
    if (isLetIn) return {company: answer.company!}
    return {message: answer.message, key: 'panel.login.errorInvalid'}
  } catch (error) {
    log.error('submitLogin', error)
    const message = readErrorMessage(error)
    const isBroken = /is not defined|referenceerror/i.test(message)
    return {message: isBroken ? '' : message, key: 'panel.login.errorServer'}
  }
}
