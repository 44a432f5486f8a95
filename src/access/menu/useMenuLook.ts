import {useLook} from '../../theme/lookContext'
import {isVerticalNavigation, resolveNavigationPlacement} from '../../theme/navigationMode'
import {pickReadableTextOn} from '../../theme/pickReadableTextOn'
import {resolveTextColor} from '../../theme/themeColors'
import {useShell} from '../../ui/shellContext'
import {settingsPalette} from './settingsPalette'

export const MUTED = '#94a3b8'

/** Sizes for the window, and the company's text colour as it can be read on the dark panel. */
export function useMenuLook() {
  const {scaled: scale, tier} = useShell()
  const look = useLook()
  const isNarrow = tier === 'mobile' && isVerticalNavigation(resolveNavigationPlacement(look))
  return {
    scale,
    /** The room at a box's sides: beside a phone's sidebar the text needs it more. */
    inset: (size: number) => scale(isNarrow ? size / 2 : size),
    tint: pickReadableTextOn(settingsPalette.panelBg, resolveTextColor(look)),
  }
}
