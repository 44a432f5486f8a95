import {useSafeAreaInsets} from 'react-native-safe-area-context'
import type {HomeTheme} from '../theme/homeTheme'
import {useShell} from '../ui/shellContext'
import {resolveShellFrame} from './resolveShellFrame'
import {usePageLook} from './usePageLook'

/** How the home lies in its window, and the page around it. */
export function useShellFrame(homeTheme: HomeTheme, companyKey: string) {
  const frame = resolveShellFrame(useShell(), useSafeAreaInsets(), homeTheme)
  usePageLook(homeTheme, companyKey, frame.tvRemote)
  return frame
}
