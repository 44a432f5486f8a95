import {readPageAddress} from '../platform/pageAddress'
import {API_BASE} from './appEnvironment'
import {deriveBackendOriginFromWebOrigin} from './deriveBackendOriginFromWebOrigin'
import {isIpv4Address, isPrivateOrLocalApiBase} from './hostClasses'
import {stripTrailingSlashes} from './normalizeApiBase'
import {browserPublicOriginBase} from './resolveApiBase'

/** The addresses at which a request may find the backend, best first. `requestBase` ends with "/". */
export function listGraphqlEndpoints(requestBase: string): string[] {
  const primary = `${requestBase}graphql`
  const endpoints = [primary]
  const putFirst = (address: string) => endpoints.includes(address) || endpoints.unshift(address)
  const append = (address: string) => endpoints.includes(address) || endpoints.push(address)

  const page = readPageAddress()
  if (page && isIpv4Address(page.hostname) && page.hostname !== '127.0.0.1') {
    append(`http://${page.hostname}:4100/graphql`)
  }
  if (primary.toLowerCase() === 'http://localhost:4100/graphql') append('http://127.0.0.1:4100/graphql')
  if (!page) return endpoints

  const derivedBase = deriveBackendOriginFromWebOrigin(page.origin)
  if (browserPublicOriginBase()) {
    const sameOrigin = `${stripTrailingSlashes(page.origin)}/graphql`
    putFirst(sameOrigin)
    if (derivedBase && `${derivedBase}graphql` !== sameOrigin) append(`${derivedBase}graphql`)
    else if (API_BASE && !isPrivateOrLocalApiBase(API_BASE)) append(`${API_BASE}graphql`)
  } else if (derivedBase) {
    append(`${derivedBase}graphql`)
  }
  return endpoints
}
