import {TvFocusable, type TvFocusableProps} from './TvFocusable'

type TvButtonProps = Omit<
  TvFocusableProps,
  'activeOpacity' | 'nextFocusUp' | 'nextFocusDown' | 'nextFocusLeft' | 'nextFocusRight' | 'navPreferred'
>

export function TvButton(props: TvButtonProps) {
  return <TvFocusable {...props} />
}
