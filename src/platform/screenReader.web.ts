import type {ListenToScreenReader} from './screenReader.types'

export const listenToScreenReader: ListenToScreenReader = () => () => {}
