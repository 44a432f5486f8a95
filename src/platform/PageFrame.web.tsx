import type {Ref} from 'react'
import type {PageFrameComponent} from './PageFrame.types'

export const PageFrame: PageFrameComponent = ({ref, src, title, onLoad}) => (
  <iframe ref={ref as Ref<HTMLIFrameElement>} {...{src, title, onLoad}} style={style} />
)

const style = {width: '100%', height: '100%', border: 0} as const
