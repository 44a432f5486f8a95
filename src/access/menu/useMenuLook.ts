import {useLook} from '../../theme/lookContext'
import {pickReadableTextOn} from '../../theme/pickReadableTextOn'
import {resolveTextColor} from '../../theme/themeColors'
import {useShell} from '../../ui/shellContext'
import {settingsPalette} from './settingsPalette'

export const MUTED = '#94a3b8'

/** Sizes for the window, and the company's text colour as it can be read on the dark panel. */
export function useMenuLook() {
  const {scaled: scale} = useShell()
  return {scale, tint: pickReadableTextOn(settingsPalette.panelBg, resolveTextColor(useLook()))}
}
