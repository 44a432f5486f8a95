import {act, renderHook, waitFor} from '@testing-library/react-native'
import {fetchPlaylistTextFromUrl} from '../../catalog/fetchPlaylistTextFromUrl'
import {PlaylistFetchError} from '../../catalog/PlaylistFetchError'
import {getStoredPersonalM3uUrls, setStoredPersonalM3uUrls} from '../../catalog/personalPlaylistUrls'
import {stored} from '../../platform/stores.fake'
import {answerAppAlert, openAppAlerts} from '../../ui/appAlert'
import {LanguageProvider} from '../../ui/LanguageProvider'
import {usePersonalPlaylists} from './usePersonalPlaylists'

jest.mock('../../platform/bigStore', () => require('../../platform/stores.fake'))
jest.mock('../../platform/keyValueStore', () => require('../../platform/stores.fake'))
jest.mock('../../platform/protectedStore', () => require('../../platform/stores.fake'))
jest.mock('../../platform/cacheFiles', () => ({cacheFiles: null}))
jest.mock('../../catalog/fetchPlaylistTextFromUrl', () => ({fetchPlaylistTextFromUrl: jest.fn()}))

const download = jest.mocked(fetchPlaylistTextFromUrl)
const saved = ['http://a/list', 'http://b/list']
const onSaved = jest.fn(async () => {})

async function openPage() {
  const page = await renderHook(() => usePersonalPlaylists(onSaved), {wrapper: LanguageProvider})
  await waitFor(() => expect(page.result.current.savedUrls).toEqual(saved))
  const save = async (url: string) => {
    await act(async () => page.result.current.setText(url))
    await act(async () => page.result.current.save())
  }
  return {...page, save}
}

beforeEach(async () => {
  stored.clear()
  onSaved.mockClear()
  await setStoredPersonalM3uUrls(saved)
})

test('an emptied field takes no list away before the viewer has said so', async () => {
  const {save} = await openPage()
  for (const [button, left] of [
    [0, saved],
    [1, []],
  ] as const) {
    await save(' ')
    expect(await getStoredPersonalM3uUrls()).toEqual(saved)
    const [question] = openAppAlerts.get()
    await act(async () => answerAppAlert(question, question.buttons[button]))
    await waitFor(async () => expect(await getStoredPersonalM3uUrls()).toEqual(left))
  }
})

test('who leaves while a list downloads is not called back', async () => {
  let send = (_text: string) => {}
  download.mockReturnValue(new Promise(resolve => (send = resolve)))
  const {save, unmount} = await openPage()
  await save('http://c/list')
  await unmount()
  send('#EXTINF:-1,Uno\nhttp://c/1.ts')
  await waitFor(() => expect(onSaved).toHaveBeenCalledWith({directStream: false, isViewerStaying: true}))
})

test('a list that nobody could check is asked for from then on, and the page stays', async () => {
  download.mockRejectedValue(new PlaylistFetchError('Sin red', 'network'))
  const {save, result} = await openPage()
  await save('http://d/list')
  await waitFor(() => expect(result.current.status).toMatch(/sin validación/))
  expect(onSaved).toHaveBeenCalledWith({isViewerStaying: true})
})
