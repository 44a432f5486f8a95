import type {ApplyWebFavicon} from './applyWebFavicon.types'

export const applyWebFavicon: ApplyWebFavicon = href => {
  if (!href || typeof document === 'undefined') return
  const link = document.querySelector<HTMLLinkElement>('link[rel~="icon"]') ?? document.createElement('link')
  link.rel = 'icon'
  link.removeAttribute('type')
  link.href = href
  document.head.append(link)
}
