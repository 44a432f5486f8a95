import type {PageAddressModule} from './pageAddress.types'

export const readPageAddress: PageAddressModule['readPageAddress'] = () => null
export const pushPageState: PageAddressModule['pushPageState'] = () => {}
export const readPageState: PageAddressModule['readPageState'] = () => ''
export const pushPagePath: PageAddressModule['pushPagePath'] = () => {}
export const goPageBack: PageAddressModule['goPageBack'] = () => {}
export const listenToPageBack: PageAddressModule['listenToPageBack'] = () => () => {}
export const reloadPage: PageAddressModule['reloadPage'] = () => {}
export const setPageTitle: PageAddressModule['setPageTitle'] = () => {}
