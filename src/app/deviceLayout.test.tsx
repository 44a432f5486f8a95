import {act, fireEvent, render, screen, waitFor} from '@testing-library/react-native'
import {Dimensions, Image, Platform, TVEventHandler} from 'react-native'
import {homeStyles} from '../home/homeStyles'
import {ChannelsPanelView} from '../live/ChannelsPanelView'
import {stored} from '../platform/stores.fake'
import {ChannelDrawer} from '../player/ChannelDrawer'
import {connectLocalBackend} from '../session/localBackend.fake'
import {ScreenContexts} from '../ui/ScreenContexts'
import {getShellLayout} from '../ui/useShellLayout'
import {App} from './App'
import {findLost, hasSign, isHidden} from './findLost.fake'
import {type Box, preparePlacing, type View} from './placeByYoga.fake'

jest.mock('../platform/keyValueStore', () => require('../platform/stores.fake'))
jest.mock('../platform/protectedStore', () => require('../platform/stores.fake'))
jest.mock('../platform/bigStore', () => require('../platform/stores.fake'))
jest.mock('../platform/appState', () => require('../platform/appState.fake'))
jest.mock('../platform/video', () => require('../platform/video.fake'))
jest.mock('react-native-safe-area-context', () => require('react-native-safe-area-context/jest/mock').default)
jest.mock('../player/streamStats', () => ({
  ...jest.requireActual('../player/streamStats'),
  isPlayerStatsEnabled: () => true,
}))

// A busy machine is no fault.
jest.setTimeout(300_000)

const keyListeners = new Set<(event: {eventType: string; eventKeyAction: number}) => void>()
let backend: Awaited<ReturnType<typeof connectLocalBackend>>
let placeByYoga: Awaited<ReturnType<typeof preparePlacing>>
beforeAll(async () => {
  placeByYoga = await preparePlacing()
  backend = await connectLocalBackend()
  for (const level of ['log', 'info', 'error'] as const)
    jest.spyOn(console, level).mockImplementation(() => {})
  jest.spyOn(Image, 'getSize').mockImplementation(() => undefined as never)
  jest.spyOn(TVEventHandler, 'addListener').mockImplementation(listener => {
    keyListeners.add(listener)
    return {remove: () => void keyListeners.delete(listener)} as never
  })
  // React Native's own stand-ins know neither the menu button's place nor a television's views.
  const {default: methods} = require('@react-native/jest-preset/jest/MockNativeMethods')
  methods.measureInWindow.mockImplementation((tell: (x: number, y: number) => void) => tell(300, 12))
  const views = require('react-native/Libraries/Components/View/ViewNativeComponent')
  views.Commands = {setDestinations: () => {}, requestTVFocus: () => {}}
})
afterAll(async () => {
  await backend.close()
  // A phone's screen turns upright a moment after its player has closed.
  await new Promise(resolve => setTimeout(resolve, 500))
})

const readPage = () => screen.toJSON() as View

/** The control that bears the name on the open page, not on one that lies under it. */
function findControl(name: string, box: Box): Box | undefined {
  if (isHidden(box.view)) return undefined
  if (box.view.props.accessibilityLabel === name) return box
  return box.children.map(child => findControl(name, child)).find(Boolean)
}

type Size = {width: number; height: number}

describe.each([
  ['television', {width: 960, height: 540}],
  ['phone', {width: 360, height: 780}],
  ['tablet', {width: 800, height: 1280}],
  ['tablet on its side', {width: 1280, height: 800}],
])('on a %s everything has its place', (device, upright) => {
  const isTV = device === 'television'
  let size = upright
  /** How much the device's settings enlarge texts. */
  let fontScales: number[]
  let lost: Record<string, string[]> = {}

  const turn = (next: Size) =>
    act(async () => {
      size = next
      const window = {...size, scale: 2, fontScale: 1}
      Dimensions.set({window, screen: window})
    })
  beforeEach(async () => {
    Object.defineProperty(Platform, 'isTV', {get: () => isTV, configurable: true})
    await turn(upright)
    fontScales = isTV ? [1, 1.3] : [1, 1.3, 2]
    lost = {}
  })
  async function start(companyKey: string) {
    stored.clear()
    await backend.next({on: 'companyKeyByPublicHostname', value: {found: companyKey !== '', companyKey}})
    await render(<App />)
  }
  /** The sign tells that the page has come. */
  async function look(page: string, sign: string | RegExp) {
    await waitFor(() => {
      if (!hasSign(readPage(), sign)) throw new Error(`${page} never showed ${sign}`)
    })
    let found: string[] = []
    const check = () => {
      found = fontScales.flatMap(fontScale =>
        placeByYoga(readPage(), size, fontScale).flatMap(layer => findLost(layer, isTV)),
      )
      expect(found).toEqual([])
    }
    // What is still moving may lack room for a moment.
    await waitFor(check, {timeout: 10_000, interval: 250}).catch(() => {
      lost[page] = found
    })
  }
  const find = async (label: string | RegExp) => (await screen.findAllByLabelText(label)).at(-1)!
  async function open(label: string | RegExp, page: string, sign: string | RegExp) {
    const control = await find(label)
    if (isTV) await fireEvent(control, 'focus')
    await fireEvent.press(control)
    await look(page, sign)
  }
  afterEach(() => expect(lost).toEqual({}))

  test('with channels, films and series', async () => {
    await start('brumal__t1')
    await look('home', 'Canal 2')
    // Nothing under the welcome takes a press.
    await waitFor(() => expect(screen.queryByText(/^Preparando/)).toBeNull())

    await open(/^TV( en vivo)?$/, 'live', 'Ver todos')
    await open('Ver todos los canales', 'all channels', 'Página siguiente')
    await open(/^Cerrar/, 'live', 'Ver todos')
    await open('Canal 2', 'a channel', 'Stats · canal')
    if (isTV) {
      await act(async () => {
        for (const eventKeyAction of [0, 1])
          for (const listen of [...keyListeners]) listen({eventType: '1', eventKeyAction})
      })
      await look('a typed number', 'Presione OK')
    }
    await open('Volver', 'live', 'Ver todos')
    await open('Radio', 'radio', 'Emisoras')

    await open('Películas', 'films', 'Drama')
    await open(/^Faro norte/, 'a film', 'Más títulos')
    await open('Reproducir', 'the player', 'Reproducir o pausar')
    if (device === 'phone') {
      await turn({width: upright.height, height: upright.width})
      await open('Bloquear controles', 'the locked player', 'Desbloquear controles')
      await open('Desbloquear controles', 'the player sideways', 'Bloquear controles')
      await turn(upright)
    }
    await open('Volver', 'a film', 'Más títulos')
    await open('Más títulos', 'more films', 'Casa Doce')
    await open('Cerrar', 'films', 'Drama')
    await open('Series', 'series', 'Puerto Gris')
    await open(/^Puerto Gris/, 'episodes', 'Episodio 2')
    await open('Cerrar', 'series', 'Puerto Gris')

    await open('Inicio', 'home', 'Canal 2')
    await open('Buscar en toda la app', 'search', 'Aquí verás')
    await fireEvent.changeText(await find('Buscar en toda la app'), 'canal')
    await look('what was found', 'Canal 12')
    await open(/^Cerrar/, 'home', 'Canal 2')
    await open(/^Notificaciones/, 'notices', 'Nuevos canales regionales')
    await open('Limpiar notificaciones', 'a question', 'Cancelar')
    await open('Cancelar', 'notices', 'Nuevos canales regionales')
    await open(/^Nuevos canales regionales/, 'a notice', 'Cerrar aviso')
  })

  test.each(['top', 'left'])('with an account, and the menu at the %s', async side => {
    // A phone has no room beside a menu for the largest.
    if (device === 'phone' && side === 'left') fontScales = [1, 1.3]
    const query = `mutation { guardarTemaEmpresa(companyKey: "nubera__t1", navigationMode: "${side}") {appName} }`
    await fetch(`${backend.origin}/graphql`, {
      method: 'POST',
      headers: {'content-type': 'application/json'},
      body: JSON.stringify({query}),
    })
    await start('nubera__t1')
    await look('login', 'Entrar')
    await open('Ayuda', 'help', '900 000 000')
    await open('Cerrar', 'login', 'Entrar')
    await fireEvent.changeText(await find('Usuario'), 'ana')
    await fireEvent.changeText(await find('Contraseña'), 'demo1234')
    await open('Entrar', 'whose screen', 'Sala')
    await open(/^Usar pantalla Sala/, 'home', 'Nubera 2')
    if (device === 'phone' && side === 'left') {
      await turn({width: upright.height, height: upright.width})
      await open(/^TV( en vivo)?$/, 'live beside the menu', 'Ver todos')
      const [page] = placeByYoga(readPage(), size, 1)
      expect(findControl('Nubera 1', page)?.place.bottom).toBeLessThanOrEqual(size.height)
      await turn(upright)
    }
    await open(/^Menú/, 'menu', 'Pantallas')
    await open('Pantallas', 'screens', 'Sala')
    await open(/^Menú/, 'menu', 'Notificaciones')
    await open('Notificaciones', 'notices', 'Cambio de horario')
    await open(/^Menú/, 'menu', 'Ajustes')
    await open('Ajustes', 'account', 'ana')
  })

  test('where there is nothing to watch', async () => {
    await start('pausa__t1')
    await look('maintenance', /mantenimiento/i)
    await start('vacia__t1')
    await look('no list', /lista/i)
    await start('')
    await look('no company', /lista/i)
    await open(/M3U/, 'own lists', 'Guardar lista')
  })

  // No page shows it yet.
  test('in the channel list over the picture', async () => {
    const ignore = () => {}
    const panel = (
      <ChannelsPanelView
        showChannelsPanel
        styles={homeStyles}
        channelColWidth="100%"
        channelsListMaxHeight={400}
        channelsTab="all"
        setChannelsTab={ignore}
        channelSearchQuery=""
        setChannelSearchQuery={ignore}
        displayChannels={Array.from({length: 40}, (_, at) => ({
          name: `Canal ${at + 1}`,
          streamUrl: `tv/${at}`,
        }))}
        listSelIndex={0}
        setListSelIndex={ignore}
        setPreviewSelIndex={ignore}
        onChannelRowDoublePress={ignore}
      />
    )
    await render(
      <ScreenContexts shell={getShellLayout(size.width, size.height)} tvRemote={isTV}>
        <ChannelDrawer isOpen onClose={ignore} panel={panel} />
      </ScreenContexts>,
    )
    await look('channel list', 'Canal 2')
  })
})
