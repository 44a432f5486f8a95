import {createContext, type Dispatch, type SetStateAction, useContext} from 'react'
import type {NewCompanyFormValues} from './companies/newCompany'

export type RegisterFeedback = {
  type: 'success' | 'error'
  title: string
  message: string
  /** Of the field that it is about. */
  label?: string
}

/** What outlives a switch of sections. */
export type ConsoleState = {
  companyList: {
    /** The page that was asked for last, from 0, and the search it was asked with. */
    page: number
    search: string
    /** What stands in the search field. */
    text: string
  }
  registration: {
    form: NewCompanyFormValues
    section: string
    feedback: RegisterFeedback | null
    isRunning: boolean
  }
}

export const FIRST_PAGE: ConsoleState['companyList'] = {page: 0, search: '', text: ''}

type ConsoleStateHolder = {state: ConsoleState; setState: Dispatch<SetStateAction<ConsoleState>>}

export const ConsoleStateContext = createContext<ConsoleStateHolder | null>(null)

/** One part of the console's state, and the way to change some of its members. */
export function useConsoleState<Part extends keyof ConsoleState>(part: Part) {
  const holder = useContext(ConsoleStateContext)
  if (!holder) throw new Error('useConsoleState needs the console above it.')
  const change = (
    update: Partial<ConsoleState[Part]> | ((now: ConsoleState[Part]) => Partial<ConsoleState[Part]>),
  ) =>
    holder.setState(now => ({
      ...now,
      [part]: {...now[part], ...(typeof update === 'function' ? update(now[part]) : update)},
    }))
  return [holder.state[part], change] as const
}
