import {fireEvent, render, screen} from '@testing-library/react-native'
import {useState} from 'react'
import {SafeAreaProvider} from 'react-native-safe-area-context'
import type {CatalogChannel} from '../theme/catalogTypes'
import {ScreenContexts} from '../ui/ScreenContexts'
import {getShellLayout} from '../ui/useShellLayout'
import {ChannelsPanelView, type ChannelsPanelViewProps, type ChannelsTab} from './ChannelsPanelView'

const insets = {frame: {x: 0, y: 0, width: 844, height: 390}, insets: {top: 0, left: 0, right: 0, bottom: 0}}
const channels: CatalogChannel[] = Array.from({length: 40}, (_, at) => ({
  name: `Canal ${at + 1}`,
  streamUrl: `http://tv.example/${at + 1}.m3u8`,
  tvgLogo: `http://tv.example/${at + 1}.png`,
}))

type PanelProps = Partial<ChannelsPanelViewProps> & {tvRemote?: boolean; note?: (call: string) => void}

function Panel({tvRemote = false, note = () => {}, ...more}: PanelProps) {
  const [channelsTab, setChannelsTab] = useState<ChannelsTab>('all')
  const [channelSearchQuery, setChannelSearchQuery] = useState('')
  return (
    <SafeAreaProvider initialMetrics={insets}>
      <ScreenContexts shell={getShellLayout(844, 390)} tvRemote={tvRemote}>
        <ChannelsPanelView
          {...{channelsTab, setChannelsTab, channelSearchQuery, setChannelSearchQuery}}
          showChannelsPanel
          channelColWidth={300}
          channelsListMaxHeight={400}
          displayChannels={channels}
          listSelIndex={0}
          setListSelIndex={index => note(`list ${index}`)}
          setPreviewSelIndex={index => note(`preview ${index}`)}
          onChannelRowDoublePress={index => note(`play ${index}`)}
          onChannelRowPress={index => note(`close ${index}`)}
          {...more}
        />
      </ScreenContexts>
    </SafeAreaProvider>
  )
}

async function open(panel: PanelProps = {}) {
  const calls: string[] = []
  await render(<Panel {...panel} note={call => calls.push(call)} />)
  return calls
}

const row = (name: string) => screen.getByRole('button', {name})
const search = (text: string) => fireEvent.changeText(screen.getByPlaceholderText('Buscar canal…'), text)

test('a press plays the channel of the whole list, also out of a search', async () => {
  const calls = await open()
  await search('canal 40')
  expect(screen.getByText('001')).toBeTruthy()
  await fireEvent.press(row('Canal 40'))
  expect(calls).toEqual(['list 39', 'preview 39', 'play 39', 'close 39'])
  await search(' nada ')
  expect(screen.getByText('No hay canales que coincidan con «nada».')).toBeTruthy()
})

test('the remote’s focus takes selection and preview along, except in a search', async () => {
  const calls = await open({tvRemote: true})
  await fireEvent(row('Canal 3'), 'focus', {})
  expect(calls).toEqual(['list 2', 'preview 2'])
  const callsInSearch = await open({tvRemote: true, channelSearchQuery: 'canal 4'})
  await fireEvent(row('Canal 40'), 'focus', {})
  expect(callsInSearch).toEqual([])
})

test('a channel that cannot play here says so and takes no press', async () => {
  const calls = await open({displayChannels: [{...channels[0], platformIncompatible: true}]})
  expect(screen.getByText('No compatible en ANDROID')).toBeTruthy()
  await fireEvent.press(row('Canal 1'))
  expect(calls).toEqual([])
})

test('a phone loads only the first logos, and a broken one gives way to the icon', async () => {
  await open()
  const listLogos = () => screen.container.queryAll(({type}) => type === 'Image')
  expect(row('Canal 9')).toBeTruthy()
  expect(listLogos()).toHaveLength(8)
  await fireEvent(listLogos()[0], 'error')
  expect(listLogos()).toHaveLength(7)
})

test('favourites have a hint instead of a list and its search', async () => {
  await open()
  await fireEvent.press(row('Favoritos'))
  expect(screen.getByText('Aún no hay favoritos. Use Categoría para ver la lista.')).toBeTruthy()
  expect(screen.queryByPlaceholderText('Buscar canal…')).toBeNull()
})

test('a company without channels learns what to do; one without a list sees none', async () => {
  await open({displayChannels: []})
  expect(screen.getByText(/^Sin canales\. En Developer configure/)).toBeTruthy()
  await open({showChannelsPanel: false})
  expect(screen.queryByText('Canales')).toBeNull()
})
