import type {ReactNode, Ref} from 'react'

/** The part of a shown page that takes messages. */
export type ShownPage = {
  contentWindow?: {postMessage: (message: unknown, origin: string) => void} | null
}

type PageFrameProps = {
  ref?: Ref<ShownPage>
  src: string
  title: string
  onLoad: () => void
}

/** Another page of this site inside its parent, which it fills. Devices have none to show. */
export type PageFrameComponent = (props: PageFrameProps) => ReactNode
