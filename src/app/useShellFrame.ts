import {useSafeAreaInsets} from 'react-native-safe-area-context'
import type {HomeTheme} from '../theme/homeTheme'
import {useShellLayout} from '../ui/useShellLayout'
import {resolveShellFrame} from './resolveShellFrame'
import {usePageLook} from './usePageLook'

/** The window: its sizes, how the home lies in it, and the page around it. */
export function useShellFrame(homeTheme: HomeTheme, companyKey: string) {
  const shell = useShellLayout(768)
  const frame = resolveShellFrame(shell, useSafeAreaInsets(), homeTheme)
  usePageLook(homeTheme, companyKey, frame.tvRemote)
  return {shell, frame}
}
