import type {CompanyAccessBootstrap} from '../session/companyAccess'
import {type CompanyGateInput, resolveCompanyGate} from './resolveCompanyGate'

const company = (authType: string, ipAllowed = true): CompanyAccessBootstrap => ({
  companyKey: 'nubera__t1',
  authType,
  ipAllowed,
})
const settled: CompanyGateInput = {
  previewMode: false,
  themeReady: true,
  loading: false,
  error: '',
  bootstrap: company('OPEN'),
  tvJwt: '',
}

test.each<[string, Partial<CompanyGateInput>, string]>([
  ['a company open to all', {}, 'home'],
  ['its look is awaited', {themeReady: false}, 'loader'],
  ['the access check runs', {loading: true, bootstrap: null}, 'loader'],
  ['the access check failed', {error: 'Sin red', bootstrap: null}, 'loader'],
  ['no answer', {bootstrap: null}, 'loader'],
  ['an unknown company', {bootstrap: company('NOT_FOUND')}, 'notFound'],
  ['a network that is let in', {bootstrap: company('IP_VALIDATION')}, 'home'],
  ['a network that is not', {bootstrap: company('IP_VALIDATION', false)}, 'geofence'],
  ['a viewer without a login', {bootstrap: company('USER_LOGIN')}, 'login'],
  ['a viewer with one', {bootstrap: company('USER_LOGIN'), tvJwt: 'a.b.c'}, 'home'],
  ['an access type of a newer backend', {bootstrap: company('QR')}, 'home'],
  ['the panel’s preview', {previewMode: true, loading: true, bootstrap: company('USER_LOGIN')}, 'home'],
])('%s', (_, change, gate) => expect(resolveCompanyGate({...settled, ...change})).toBe(gate))
