import {stored} from '../platform/stores.fake'
import {recallCompanyLook, rememberCompanyLook} from './companyLook'

jest.mock('../platform/keyValueStore', () => require('../platform/stores.fake'))

test('a kept look has no provider’s password, nor do those that earlier versions kept', () => {
  const look = {
    appName: 'Brumal TV',
    iptvPlaylistUrl: 'http://tv.example/get.php?username=u&password=secret',
    liveCategoriesJson: '{"categories":[{"streamKeys":["http://tv.example/live/u/secret/1.ts"]}]}',
  }
  const home = {look, modules: {}, maintenanceModeActive: false}
  stored.set(
    'tovix_company_look_v1:nubera__t2',
    JSON.stringify({...home, look: {...look, appName: 'Nubera'}}),
  )
  rememberCompanyLook('brumal__t1', home)
  expect(JSON.stringify([...stored])).not.toContain('secret')
  expect(recallCompanyLook('brumal__t1')?.look.appName).toBe('Brumal TV')
  expect(recallCompanyLook('nubera__t2')?.look.appName).toBe('Nubera')
})
