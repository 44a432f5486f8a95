import type {PageAddressModule} from './pageAddress.types'

export const readPageAddress: PageAddressModule['readPageAddress'] = () => null
export const pushPagePath: PageAddressModule['pushPagePath'] = () => {}
export const listenToPageBack: PageAddressModule['listenToPageBack'] = () => () => {}
export const reloadPage: PageAddressModule['reloadPage'] = () => {}
export const setPageTitle: PageAddressModule['setPageTitle'] = () => {}
