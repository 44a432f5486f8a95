/*
 * Keeps the typed text and hands its trimmed form to `useFoundCompanies` after a pause in typing.
 */
import {useEffect, useState} from 'react'
import {useFoundCompanies} from '../useFoundCompanies'

const SHOWN = 200
const TYPING_MS = 350

/** Finds companies while the operator types. */
export function useCompanySearch() {
  const [text, setText] = useState('')
  const {find, setSearch, ...found} = useFoundCompanies(SHOWN)
  const sought = text.trim()
  useEffect(() => {
    // Each change restarts the wait; an emptied box doesn't wait out the delay.
    const timer = setTimeout(() => setSearch(sought), sought ? TYPING_MS : 0)
    return () => clearTimeout(timer)
  }, [sought, setSearch])
  return {...found, text, setText, search: () => find(sought)}
}
