import {renderHook} from '@testing-library/react-native'
import type {CatalogChannel} from '../theme/catalogTypes'
import type {ClientState} from './clientState.types'
import {useLauncherActions} from './useLauncherActions'

const episode = (name: string): CatalogChannel => ({
  name,
  streamUrl: `http://a/series/${name}`,
  streamType: 'series',
})
const catalog = ['Faro S02E02', 'Faro S02E01', 'Marea S01E01', 'Faro S01E02', 'Faro S01E01'].map(episode)

test.each([
  ['on the home, with its first episode', undefined, 'Faro S01E01'],
  ['in the search, with the first that matches', 'S02', 'Faro S02E01'],
])('a series that is listed newest first begins %s', async (_, query, first) => {
  const playTitle = jest.fn()
  const client = {
    sections: {setHomeSection: jest.fn()},
    live: {startChannel: jest.fn()},
    playback: {watching: {playTitle}},
    shellCatalog: {catalog, moduleAccess: {series: true}},
  } as unknown as ClientState
  const {result} = await renderHook(() => useLauncherActions(client))
  result.current('series', {channel: catalog[0], query})
  expect(playTitle).toHaveBeenCalledWith('series', expect.objectContaining({name: first}))
})
