export type ContentKind = 'live' | 'radio' | 'movie' | 'series'

/** One entry of a provider's list. Addresses are paths on the backend. */
export interface SampleEntry {
  name: string
  path: string
  kind: ContentKind
  group: string
  tvgId?: string
  logo?: string
  /** The catalogue does not tell its kind. */
  untyped?: true
  /** Title of the series that an episode belongs to. */
  series?: string
}

export interface GuideProgram {
  channel: string
  start: string
  stop: string | null
  title: string
}

export interface SampleList {
  entries: SampleEntry[]
  /** Made anew for each reader, since it moves with the clock. */
  guide: (nowMs: number) => GuideProgram[]
  /** Episodes that the backend knows beyond the list's own, by series title. */
  episodes?: Record<string, SampleEntry[]>
}
