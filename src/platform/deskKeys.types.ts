import type {WebKey} from './hardwareKeys.types'

/**
 * A keyboard on a desk, where the tab key moves the focus and buttons press themselves. The handler hears the rest
 * and answers true when it used the key; typing, an open dialog's keys and the browser's own never reach it.
 */
export type ListenToDeskKeys = (handler: (key: WebKey, isOnControl: boolean) => boolean) => () => void
