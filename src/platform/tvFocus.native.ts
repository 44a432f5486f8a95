import {findNodeHandle, UIManager} from 'react-native'
import type {TvFocus} from './tvFocus.types'

type FocusableHost = {requestTVFocus?: () => void; focus?: () => void}

export const requestTvFocus: TvFocus['requestTvFocus'] = host => {
  if (!host) return false
  const view = host as FocusableHost
  try {
    const request = view.requestTVFocus ?? view.focus
    if (request) {
      request.call(view)
      return true
    }
  } catch {}
  try {
    const handle = findNodeHandle(host as Parameters<typeof findNodeHandle>[0])
    if (handle == null) return false
    UIManager.dispatchViewManagerCommand(handle, 'requestTVFocus', [])
    return true
  } catch {
    return false
  }
}

export const moveWebTvSpatialFocus: TvFocus['moveWebTvSpatialFocus'] = () => false
export const primeWebTvFocus: TvFocus['primeWebTvFocus'] = () => false
export const activateWebTvFocusedControl: TvFocus['activateWebTvFocusedControl'] = () => false
export const collectWebTvFocusables: TvFocus['collectWebTvFocusables'] = () => []
export const invalidateWebTvFocusCache: TvFocus['invalidateWebTvFocusCache'] = () => {}
export const setWebNextFocus: TvFocus['setWebNextFocus'] = () => {}
export const scrollWebFocusHostIntoView: TvFocus['scrollWebFocusHostIntoView'] = () => {}
export const scrollWebFocusEventTargetIntoView: TvFocus['scrollWebFocusEventTargetIntoView'] = () => {}
export const webTabIndexWhenTv: TvFocus['webTabIndexWhenTv'] = () => ({})
export const webTvFocusScopeProps: TvFocus['webTvFocusScopeProps'] = () => ({})
