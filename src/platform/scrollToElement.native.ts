import type {ScrollToElement} from './scrollToElement.types'

export const scrollToElement: ScrollToElement = () => {}
