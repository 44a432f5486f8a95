import {useState} from 'react'
import type {ConsolePlace, ConsoleSection} from './console.types'

export type ConsoleNavigation = {
  place: ConsolePlace
  open: (section: string, entry?: string) => void
}

/** Which page of a back office is open. */
export function useConsoleNavigation(first: string): ConsoleNavigation {
  const [place, setPlace] = useState<ConsolePlace>({section: first})
  return {place, open: (section, entry) => setPlace({section, entry})}
}

/** A section with entries opens at its first one. One that isn't offered any more leaves the section's own page. */
export function findOpenPage(
  sections: readonly ConsoleSection[],
  {section: key, entry: entryKey}: ConsolePlace,
) {
  const section = sections.find(candidate => candidate.key === key)
  const entries = section?.sections?.filter(({isHidden}) => !isHidden)
  const entry = entryKey ? entries?.find(candidate => candidate.key === entryKey) : entries?.[0]
  return {section, entry, Page: entry?.Page ?? section?.Page}
}
