/*
 * Renders the launcher page with small sets of rows and checks what a viewer reads on it: the rank
 * badges, the rail's language, the hero's fallback label and the initial shown for a broken logo.
 * The page is built apart from the render call, so that a test can render it again with other rows
 * and keep the cards' state.
 */
import {fireEvent, render, screen, within} from '@testing-library/react-native'
import {keyValueStore} from '../platform/keyValueStore'
import {LanguageProvider} from '../ui/LanguageProvider'
import {ScreenContexts} from '../ui/ScreenContexts'
import type {ModulePreviewRows} from './homeHero'
import {homeStyles} from './homeStyles'
import {ModuleLauncherView} from './ModuleLauncherView'

// Jest lifts this above the imports, so the page and the tests share one fake store.
jest.mock('../platform/keyValueStore', () => jest.requireActual('../platform/stores.fake'))

const noRows: ModulePreviewRows = {topViewed: [], topMovies: [], topSeries: []}

/**
 * Only the live module is allowed here, so the rail of channels is the only one that can appear.
 */
const toScreen = (rows: Partial<ModulePreviewRows>) => (
  <ScreenContexts>
    <ModuleLauncherView
      styles={homeStyles}
      apiBase=""
      moduleButtons={[{key: 'live', label: '', helper: '', icon: ''}]}
      modulePreviewRows={{...noRows, ...rows}}
      continueWatchingItems={[]}
      isRefreshingLive={false}
      setHomeSection={jest.fn()}
      onLauncherItemPress={jest.fn()}
      tvUsuarioLabel=""
      accessAuthType="OPEN"
      tvJwt=""
      homeActive
    />
  </ScreenContexts>
)
const open = (rows: Partial<ModulePreviewRows>) => render(toScreen(rows), {wrapper: LanguageProvider})

/**
 * The names begin with different letters, so the initial D can belong only to the second card.
 */
const listChannels = (logo = '') =>
  ['Uno', 'Dos'].map(name => ({key: name, title: name, logo, channel: {name, streamUrl: name}}))

test('on a phone too a channel tells its place among the most viewed, and its rail speaks the viewer’s language', async () => {
  keyValueStore.set('tovix_app_language', 'en')
  await open({topViewed: listChannels()})
  // Dos has index 1 in the rail, which the badge shows as 1 + 1 = 2.
  expect(
    within(screen.getByRole('button', {name: 'Dos'})).getByText('#2', {includeHiddenElements: true}),
  ).toBeTruthy()
  expect(screen.getByRole('button', {name: 'See more'})).toBeTruthy()
  // The store outlives the test, and the next one expects a Spanish label.
  keyValueStore.set('tovix_app_language', 'es')
})

test('a hero without a title stands for the films', async () => {
  await open({})
  // With no rows there is no slide, and the badge then takes the movie label.
  expect(screen.getByText('Películas')).toBeTruthy()
})

test('a channel whose logo fails shows its initial, until it has another logo', async () => {
  const {rerender} = await open({topViewed: listChannels('http://art/logo.png')})
  const card = screen.getByRole('button', {name: 'Dos'})
  expect(within(card).queryByText('D', {includeHiddenElements: true})).toBeNull()
  // The last image on the page is the logo of the last card, Dos.
  const [logo] = screen.container.queryAll(({type}) => type === 'Image').slice(-1)
  await fireEvent(logo, 'error')
  expect(within(card).getByText('D', {includeHiddenElements: true})).toBeTruthy()

  // The keys are the same as before, so the card stays mounted and still remembers the failed
  // address; the new address differs from it, so the logo is tried again.
  await rerender(toScreen({topViewed: listChannels('http://art/mended.png')}))
  expect(within(card).queryByText('D', {includeHiddenElements: true})).toBeNull()
})
