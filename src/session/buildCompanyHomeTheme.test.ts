/*
 * Checks the order in which the merged theme finds its app name: the look's, that of the app
 * packaged for the company key, the company's own, and at last the running app's.
 */
import {resolvePackagedAppName} from '../config/packagedApps'
import {mergeCompanyThemeFromPayload} from './buildCompanyHomeTheme'

test.each([
  ['its look’s', {appName: 'Brumal TV'}, 'pralumex__t1', 'Brumal Cable', 'Brumal TV'],
  ['the app’s that was packaged for it', null, 'pralumex__t1', 'Brumal Cable', 'PralumexTv'],
  ['its own', null, 'brumal__t1', 'Brumal Cable', 'Brumal Cable'],
  ['the running app’s', null, 'brumal__t1', '', resolvePackagedAppName()],
])('a company bears %s name', (_, look, companyKey, companyName, expected) => {
  expect(mergeCompanyThemeFromPayload(look, null, companyKey, companyName).appName).toBe(expected)
})
