import {listFieldsToSave, startLook} from './lookState'
import {createDefaultThemeForm, mapTemaEmpresaToThemeForm, patchThemeForm, writeThemeForm} from './themeForm'
import {makeThemeLabel, readPanelThemeLabels, writePanelThemeLabels} from './themeLabels'

jest.mock('../../platform/keyValueStore', () => require('../../platform/stores.fake'))

test.each([
  [{appName: 'Default'}, {appName: ''}],
  [{borderRadius: 50}, {borderRadius: 32}],
  [{borderRadius: null}, {borderRadius: 0}],
  [{}, {borderRadius: 10, logoOverlayEnabled: true, logoUrl: '', headerText: 'Live'}],
  [
    {logoUrl: null, logoOverlayEnabled: null},
    {logoUrl: null, logoOverlayEnabled: false},
  ],
  [
    {channelsPosition: 'top', channelsTitle: ''},
    {channelsPosition: 'left', channelsTitle: ''},
  ],
  [
    {navigationMode: 'SideBar', backgroundColor: null},
    {navigationMode: 'left', backgroundColor: ''},
  ],
])('the record %j gives the form %j', (record, form) =>
  expect(mapTemaEmpresaToThemeForm(record)).toMatchObject(form),
)

test('a save puts in order what was typed', () => {
  const live = {label: ' Tele ', helper: '', color: '#FA0', textColor: '#'}
  const form = patchThemeForm(createDefaultThemeForm(), {
    channelsTitle: ' ',
    headerText: '',
    logoUrl: ' ',
    playerColor: ' #123456 ',
    launcherModules: {live},
  })
  expect(form.launcherModules.live).toEqual(live)
  const saved = writeThemeForm(form, listFieldsToSave({...startLook({}), isFirstLook: true}))
  expect(saved).toMatchObject({
    channelsTitle: 'Canales',
    headerText: null,
    logoUrl: null,
    playerColor: '#123456',
    launcherModulesJson: '{"live":{"label":"Tele","color":"#ffaa00"}}',
    borderRadius: 10,
    splashThemeJson: null,
  })
  expect(saved).not.toHaveProperty('notificationsConfigJson')
})

test('names of looks', () => {
  expect(makeThemeLabel(' ', new Date(2026, 2, 5, 14, 7).toISOString())).toBe('Tema 05/03 14:07')
  expect(makeThemeLabel(null, String(new Date(2026, 10, 15, 4, 7).getTime()))).toBe('Tema 15/11 04:07')
  expect(makeThemeLabel('x'.repeat(100))).toHaveLength(80)

  writePanelThemeLabels('acme', [' Mar ', '', 'Sol', 'Mar', ...Array.from({length: 40}, (_, index) => index)])
  expect(readPanelThemeLabels('acme')).toHaveLength(30)
  expect(readPanelThemeLabels('acme').slice(0, 3)).toEqual(['Mar', 'Sol', '0'])
  expect(readPanelThemeLabels('')).toEqual([])
})
