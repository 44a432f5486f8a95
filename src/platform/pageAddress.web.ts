import {pushAddress} from './backSteps'
import type {PageAddressModule} from './pageAddress.types'

export const readPageAddress: PageAddressModule['readPageAddress'] = () => {
  if (typeof window === 'undefined' || !window.location) return null
  const {hostname, origin, protocol, pathname, search} = window.location
  return {hostname, origin, protocol, pathname, search}
}

export const pushPagePath: PageAddressModule['pushPagePath'] = pushAddress

export const listenToPageBack: PageAddressModule['listenToPageBack'] = handler => {
  window.addEventListener('popstate', handler)
  return () => window.removeEventListener('popstate', handler)
}

export const reloadPage: PageAddressModule['reloadPage'] = () => window.location.reload()

export const setPageTitle: PageAddressModule['setPageTitle'] = title => {
  document.title = title
}
