import {buildPanelThemeDraft} from './buildPanelThemeDraft'
import {isVerticalNavigation, normalizeNavigationMode, resolveNavigationPlacement} from './navigationMode'
import {createDefaultSplashThemeForm, enrichThemeWithSplash, splashPropsFromTheme} from './splashTheme'

test('an unsaved form becomes a theme that the client can show', () => {
  const splashTheme = {...createDefaultSplashThemeForm(), splashText: 'Hola'}
  const draft = buildPanelThemeDraft({appName: 'Acme', playerColor: '', logoUrl: 'l', splashTheme}, null, {
    permitirRadio: true,
  })
  expect(draft).toMatchObject({
    appName: 'Acme',
    welcomeText: '',
    playerColor: null,
    headerShowClock: true,
    headerHidePageName: false,
    navigationMode: 'auto',
    loginThemeJson: null,
    playerUiJson: null,
    splashText: 'Hola',
    splashLogoUrl: 'l',
    _panelPreviewModules: {permitirTvEnVivo: false, permitirRadio: true},
  })
  expect(buildPanelThemeDraft(null)).toBeNull()
})

test('what the draft cleared does not show through from the saved theme', () => {
  const saved = enrichThemeWithSplash({splashThemeJson: '{"splashText":"Hola","logoSize":90}', logoUrl: 'l'})
  const preview = {...saved, ...buildPanelThemeDraft({splashTheme: createDefaultSplashThemeForm()})}
  expect(splashPropsFromTheme(enrichThemeWithSplash(preview))).toEqual({})
  expect(splashPropsFromTheme({...saved, ...buildPanelThemeDraft({})})).toMatchObject({text: 'Hola'})
})

test.each([
  [' SideBar ', 'left', 'left'],
  ['Top', 'top', 'top'],
  ['middle', 'auto', 'top'],
  [undefined, 'auto', 'top'],
  ['right', 'right', 'right'],
])('navigation %p', (navigationMode, mode, placement) => {
  expect(normalizeNavigationMode(navigationMode)).toBe(mode)
  expect(resolveNavigationPlacement({navigationMode})).toBe(placement)
  expect(isVerticalNavigation(placement)).toBe(placement !== 'top')
})
