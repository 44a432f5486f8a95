import type {ScrollToElement} from './scrollToElement.types'

/** In the next frame, when what was just drawn has its place. */
export const scrollToElement: ScrollToElement = id => {
  requestAnimationFrame(() =>
    document.getElementById(id)?.scrollIntoView({behavior: 'smooth', block: 'start'}),
  )
}
