/*
 * Turns the shell's measurements and the theme's optional panel settings into a column width and a
 * list height in pixels; a compact shell ignores the theme.
 */
import type {HomeTheme} from '../theme/homeTheme'
import {clamp} from '../theme/readValue'
import type {ShellLayout} from '../ui/useShellLayout'

type PanelShell = Pick<
  ShellLayout,
  'width' | 'height' | 'isCompact' | 'scaled' | 'channelWidthPct' | 'channelMin' | 'channelMax'
>

/**
 * How much of the window the channel list takes: the company's wish within sane bounds, else the layout's. No screen
 * shows that list.
 */
export function resolveChannelsPanelSize(
  shell: PanelShell,
  {channelsPanelWidthPct, channelsPanelMinPx, channelsPanelMaxPx}: HomeTheme,
): {channelColWidth: number | '100%'; channelsListMaxHeight: number} {
  if (shell.isCompact) return {channelColWidth: '100%', channelsListMaxHeight: shell.scaled(220)}
  // Held first, divided later: 60 becomes 45 and so a share of 0.45. The layout's own percentage
  // is a fraction already.
  const percent = hold(channelsPanelWidthPct, 10, 45)
  const share = percent === undefined ? shell.channelWidthPct : percent / 100
  const least = hold(channelsPanelMinPx, 160, 420) ?? shell.channelMin
  const most = hold(channelsPanelMaxPx, 220, 640) ?? shell.channelMax
  // The upper bound is applied last and wins over the lower one: with a least of 400 and a most of
  // 300 the column is 300 wide.
  return {
    channelColWidth: Math.min(most, Math.max(least, Math.round(shell.width * share))),
    channelsListMaxHeight: Math.min(Math.round(shell.height * 0.72), shell.scaled(720)),
  }
}

function hold(value: number | null | undefined, least: number, most: number): number | undefined {
  return typeof value === 'number' && Number.isFinite(value) ? clamp(value, least, most) : undefined
}
