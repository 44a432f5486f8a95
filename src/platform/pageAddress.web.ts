import type {PageAddressModule} from './pageAddress.types'

export const readPageAddress: PageAddressModule['readPageAddress'] = () => {
  if (typeof window === 'undefined' || !window.location) return null
  const {hostname, origin, protocol, pathname, search} = window.location
  return {hostname, origin, protocol, pathname, search}
}

export const pushPageState: PageAddressModule['pushPageState'] = state => window.history.pushState(state, '')

export const pushPagePath: PageAddressModule['pushPagePath'] = path => window.history.pushState('', '', path)

export const readPageState: PageAddressModule['readPageState'] = () => toText(window.history.state)

export const goPageBack: PageAddressModule['goPageBack'] = (steps = 1) => window.history.go(-steps)

export const listenToPageBack: PageAddressModule['listenToPageBack'] = handler => {
  const onPop = (event: PopStateEvent) => handler(toText(event.state))
  window.addEventListener('popstate', onPop)
  return () => window.removeEventListener('popstate', onPop)
}

export const reloadPage: PageAddressModule['reloadPage'] = () => window.location.reload()

export const setPageTitle: PageAddressModule['setPageTitle'] = title => {
  document.title = title
}

const toText = (state: unknown) => (typeof state === 'string' ? state : '')
