/*
 * Gives views the theme without its catalog and guide, and keeps that object's identity while its
 * values stay the same.
 */
import {useState} from 'react'
import type {HomeTheme} from './homeTheme'
import type {HomeLook} from './lookContext'

const readLook = ({channelsCatalog, channelsList, epgPrograms, ...look}: HomeTheme): HomeLook => look

/** The same object while only the catalog or the guide change. */
export function useHomeLook(theme: HomeTheme): HomeLook {
  const [kept, setKept] = useState(() => readLook(theme))
  const look = readLook(theme)
  if (isSameRecord(kept, look)) return kept
  setKept(look)
  return look
}

function isSameRecord(a: HomeLook, b: HomeLook) {
  const names = Object.keys(a) as (keyof HomeLook)[]
  // The comparison is shallow: a nested object built anew counts as a change, even with equal
  // content.
  return names.length === Object.keys(b).length && names.every(name => Object.is(a[name], b[name]))
}
