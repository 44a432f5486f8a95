import type {View} from 'react-native'

export type TvFocusDirection = 'up' | 'down' | 'left' | 'right'

/** A control's view, as its `hostRef` receives it, or a device's number for it. */
export type TvFocusTarget = View | number | null | undefined

export type NextFocusTargets = {
  nextFocusUp?: TvFocusTarget
  nextFocusDown?: TvFocusTarget
  nextFocusLeft?: TvFocusTarget
  nextFocusRight?: TvFocusTarget
}

export type TvFocus = {
  /** Answers whether a request to take the focus went out. */
  requestTvFocus: (host: unknown) => boolean

  /** The rest is for browsers, where nobody else moves the focus; on a device it does nothing. */
  moveWebTvSpatialFocus: (direction: TvFocusDirection) => boolean
  /** Gives the focus to something when nothing has it, if possible within that part of the page. */
  primeWebTvFocus: (part?: unknown) => boolean
  /** Presses the control, if it can be pressed. */
  activateWebTvFocusedControl: (target?: unknown) => boolean
  collectWebTvFocusables: () => unknown[]
  invalidateWebTvFocusCache: () => void
  /** Wins over the place of the controls on the screen. */
  setWebNextFocus: (host: unknown, targets: NextFocusTargets) => void
  scrollWebFocusHostIntoView: (host: unknown) => void
  scrollWebFocusEventTargetIntoView: (event: unknown) => void
  /** Properties to spread onto a control. */
  webTabIndexWhenTv: (tvRemote: boolean, options?: {enabled?: boolean}) => object
  /** Properties to spread onto a screen; while `inert`, nothing in it can be focused or pressed. */
  webTvFocusScopeProps: (scope: string, options?: {inert?: boolean}) => object
}
