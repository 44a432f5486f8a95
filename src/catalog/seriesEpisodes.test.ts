import {extractSeasonEpisode, listSeriesSeasons, orderSeriesEpisodes} from './seriesEpisodes'

const entries = (...names: string[]) => names.map(name => ({name, streamUrl: `http://a/${name}`}))

test.each([
  ['Río Negro S02E05 El puente', 2, 5],
  ['Show s1 e2', 1, 2],
  ['Show T01 EP05', 1, 5],
  ['Show S02 EP05', 2, 5],
  ['Show T2 Cap. 5', 2, 5],
  ['Show Season 2 Episode 5', 2, 5],
  ['Show E 5', 1, 5],
  ['Show 2X10', 2, 10],
  ['Show Temporada 2 Capítulo 7', 2, 7],
  ['Show Temp. 3', 3, null],
  ['Show S00E00', 1, null],
  ['Show_S01E02', 1, null],
  ['Show S02E02720p', 1, null],
  ['Especial', 1, null],
])('%s is season %s, episode %s', (name, season, episode) =>
  expect(extractSeasonEpisode(name)).toEqual({season, episode}),
)

test('episodes stand by season and number; those without a number follow by name', () => {
  const shuffled = entries('Show S02E01', 'Show - 12', 'Show S01E10', 'Show - 3', 'Show S01E02')
  expect(orderSeriesEpisodes(shuffled).map(({name}) => name)).toEqual([
    'Show S01E02',
    'Show S01E10',
    'Show - 3',
    'Show - 12',
    'Show S02E01',
  ])
  expect(listSeriesSeasons(shuffled).map(({season, episodes}) => [season, episodes.length])).toEqual([
    [1, 4],
    [2, 1],
  ])
})
