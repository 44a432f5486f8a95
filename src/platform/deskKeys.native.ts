import type {ListenToDeskKeys} from './deskKeys.types'

export const listenToDeskKeys: ListenToDeskKeys = () => () => {}
