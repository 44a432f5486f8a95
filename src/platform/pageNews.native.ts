import type {PageNewsModule} from './pageNews.types'

export const listenToStoredChange: PageNewsModule['listenToStoredChange'] = () => () => {}
export const listenToPageMessage: PageNewsModule['listenToPageMessage'] = () => () => {}
