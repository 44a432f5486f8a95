import {fireEvent, render, screen, within} from '@testing-library/react-native'
import {Image, StyleSheet} from 'react-native'
import type {HomeTheme} from '../theme/homeTheme'
import {LanguageProvider} from '../ui/LanguageProvider'
import {ScreenContexts} from '../ui/ScreenContexts'
import {getShellLayout} from '../ui/useShellLayout'
import type {HomeMenu} from './homeMenu.types'
import {TopBarView} from './TopBarView'

const phone = getShellLayout(390, 844)
const television = getShellLayout(960, 540)

beforeEach(() => void jest.spyOn(Image, 'getSize').mockImplementation(() => undefined as never))
afterEach(() => jest.restoreAllMocks())

async function openBar(homeTheme: HomeTheme, shell = phone, homeSection: '' | 'live' = '', menu?: HomeMenu) {
  const setHomeSection = jest.fn()
  const onOpenGlobalSearch = jest.fn()
  await render(
    <ScreenContexts shell={shell} look={homeTheme} tvRemote={shell.isTVLike}>
      <TopBarView
        {...{homeSection, setHomeSection, onOpenGlobalSearch, menu}}
        topBarTopPadding={8}
        moduleButtons={[{key: 'live', label: 'Señales', helper: '', icon: 'tv-outline'}]}
      />
    </ScreenContexts>,
    {wrapper: LanguageProvider},
  )
  return setHomeSection
}

test.each<[string, HomeTheme, typeof phone, {logo: boolean; name: boolean}]>([
  ['a phone', {}, phone, {logo: true, name: true}],
  ['a phone without the name', {headerHidePageName: true}, phone, {logo: true, name: false}],
  [
    'a phone without the logo',
    {headerHidePageName: true, headerShowLogo: false},
    phone,
    {logo: false, name: true},
  ],
  [
    'an inline logo, which is never drawn',
    {logoUrl: 'data:image/png;base64,AA=='},
    phone,
    {logo: false, name: true},
  ],
  ['a television', {headerHidePageName: true}, television, {logo: false, name: true}],
])('company in the bar: %s', async (_, theme, shell, shown) => {
  await openBar({appName: 'Brumal TV', logoUrl: 'http://tv.example/logo.png', ...theme}, shell)
  expect(screen.queryByText('Brumal TV') !== null).toBe(shown.name)
  expect(screen.queryByLabelText('Brumal TV') !== null).toBe(shown.logo)
})

test('the tabs open their sections, and the search is there only on the launcher', async () => {
  const setHomeSection = await openBar({})
  await fireEvent.press(screen.getByLabelText('TV'))
  expect(setHomeSection).toHaveBeenLastCalledWith('live')
  expect(screen.queryByText('Señales')).toBeNull()
  expect(screen.queryByLabelText('Buscar en toda la app')).not.toBeNull()
  await screen.unmount()

  const goHome = await openBar({}, phone, 'live')
  expect(screen.queryByLabelText('Buscar en toda la app')).toBeNull()
  await fireEvent.press(screen.getByLabelText('Inicio'))
  expect(goHome).toHaveBeenLastCalledWith('')
})

test.each(['top', 'bottom'] as const)(
  'the bar at the %s lets no remote past the window’s edge',
  async edge => {
    await render(
      <ScreenContexts shell={television} look={{}} tvRemote>
        <TopBarView
          edge={edge}
          topBarTopPadding={8}
          homeSection=""
          setHomeSection={() => {}}
          moduleButtons={[]}
        />
      </ScreenContexts>,
      {wrapper: LanguageProvider},
    )
    const [{props}] = screen.container.queryAll(view => view.props.role === 'banner')
    expect([!!props.trapFocusUp, !!props.trapFocusDown]).toEqual([edge === 'top', edge === 'bottom'])
  },
)

test('a white bar has a dark name and clock, and dark ground beneath its white tabs', async () => {
  await openBar({appName: 'Pausa TV', secondaryColor: '#FFFFFF', textColor: '#FFFFFF'})
  const readColor = (text: string | RegExp) => StyleSheet.flatten(screen.getByText(text).props.style).color
  expect([readColor('Pausa TV'), readColor(/^\d+:\d+/)]).toEqual(['#0F172A', '#0F172A'])
  const grounds = screen.container
    .queryAll(({props}) => Boolean(StyleSheet.flatten(props.style)?.backgroundColor))
    .filter(view => within(view).queryByText('TV'))
    .map(view => StyleSheet.flatten(view.props.style).backgroundColor)
  expect(grounds.slice(0, 2)).toEqual(['#ffffff', 'rgba(5, 7, 12, 0.88)'])
})

test('the signs of a company with dark text are white on the bar’s dark buttons', async () => {
  const ignore = () => {}
  const menu: HomeMenu = {
    launcherMenuItems: [{id: 'settings', icon: 'settings-outline', label: 'Ajustes'}],
    unreadNotificationCount: 0,
    showTvLogout: false,
    isReloadingCatalog: false,
    onLauncherMenuSelect: ignore,
    onTvLogout: ignore,
    onReloadCatalog: ignore,
  }
  const theme = {backgroundColor: '#FFFFFF', secondaryColor: '#0A0A0A', textColor: '#111111'}
  await openBar(theme, television, '', menu)
  const signs = ['Buscar en toda la app', 'Recargar catálogo', 'Notificaciones', /^Menú/].map(label => {
    const [sign] = screen.getByLabelText(label).queryAll(({type}) => type === 'Text')
    return StyleSheet.flatten(sign.props.style).color
  })
  expect(signs).toEqual(['#FFFFFF', '#FFFFFF', '#FFFFFF', '#FFFFFF'])
})
