import {
  emptyLauncherModules,
  mergeLauncherModuleButtons,
  mergeLauncherModulesForm,
  parseLauncherModulesJson,
  serializeLauncherModulesJson,
} from './launcherModules'

const buttons = [
  {key: 'movie', label: 'Películas', helper: 'Catálogo', icon: 'film-outline'},
  {key: 'live', label: 'TV en vivo', helper: 'Señales', icon: 'tv-outline'},
]

test('writes only what is set, with clean colours and short texts', () => {
  const form = parseLauncherModulesJson({
    live: {label: '  ', helper: ''},
    movie: {label: ` ${'m'.repeat(100)}`, color: '#ABC', textColor: '#11223344'},
    radio: {textColor: 'RGBA(1,2,3,0.5)'},
  })
  expect(form.movie.label).toHaveLength(101)
  expect(serializeLauncherModulesJson(form)).toBe(
    JSON.stringify({
      movie: {label: 'm'.repeat(80), color: '#aabbcc'},
      radio: {textColor: 'RGBA(1,2,3,0.5)'},
    }),
  )
  expect(serializeLauncherModulesJson(emptyLauncherModules())).toBeNull()
})

test('a later layer replaces a module whole; broken JSON is no layer', () => {
  const base = {live: {label: 'En vivo', color: '#112233'}, radio: {label: 'Radio'}}
  const merged = mergeLauncherModulesForm('{broken', {live: {helper: 'Ahora'}}, base)
  expect(merged.live).toEqual({label: '', helper: 'Ahora', color: '', textColor: ''})
  expect(merged.radio.label).toBe('Radio')
  expect(mergeLauncherModulesForm('{"radio":{"label":"FM"}}', {}, base).radio.label).toBe('FM')
})

test('overrides reach their buttons, empty and unreadable ones leave the shell its own', () => {
  const overrides = {
    movie: {label: ' Cine ', color: '#F00'},
    live: {label: '', color: 'rgb(oops'},
    radio: {label: 'x'},
  }
  expect(mergeLauncherModuleButtons(buttons, JSON.stringify(overrides))).toEqual([
    {...buttons[0], label: 'Cine', color: '#ff0000'},
    buttons[1],
  ])
  expect(mergeLauncherModuleButtons(buttons, '{broken')).toBe(buttons)
})
