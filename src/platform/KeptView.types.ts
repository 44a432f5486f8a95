import type {ReactNode} from 'react'

/** Fills its parent and keeps its children, with their state and measures, while nobody can see, focus or find them. */
export type KeptViewComponent = (props: {isHidden: boolean; children?: ReactNode}) => ReactNode
