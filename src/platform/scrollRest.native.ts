import type {ListenToScrollRest} from './scrollRest.types'

export const listenToScrollRest: ListenToScrollRest = () => () => {}
