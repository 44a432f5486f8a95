import type {TabStore} from './tabStore.types'

export const tabStore: TabStore = {get: () => null, set: () => {}, remove: () => {}}
