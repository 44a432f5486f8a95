/*
 * Pins the exact texts that a viewer reads for episodes, titles, runtimes and season counts.
 */
import {cleanDisplayTitle, formatRuntime, nameEpisode, summarizeSeasons} from './titleTexts'

const episode = (name: string, number: number | null) => ({entry: {name, streamUrl: ''}, episode: number})

// The columns are name, episode number, season, title and subtitle. The empty series title passed
// first must not count as a prefix, or "Río Negro" would stay in the episodes' own names. "Río
// Negro - 12" leaves just "12" once the series' name is gone, so the full name is shown instead.
test.each([
  ['Río Negro S02E05 El puente', 5, 2, 'Episodio 5', 'El puente'],
  ['Río Negro 1x03', 3, 1, 'Episodio 3', 'Temporada 1'],
  ['Río Negro - Especial de Navidad', null, 1, 'Especial de Navidad', 'Temporada 1'],
  ['Río Negro Temporada 1 [Especial]', null, 1, 'Especial', 'Temporada 1'],
  ['Río Negro - 12', null, 1, 'Río Negro - 12', 'Temporada 1'],
  ['Río Negro', null, 1, 'Río Negro', 'Temporada 1'],
])('%s', (name, number, season, title, subtitle) =>
  expect(nameEpisode(episode(name, number), season, ['', 'Río Negro'])).toEqual({title, subtitle}),
)

test('a title keeps its year, without brackets and quality', () => {
  expect(cleanDisplayTitle('El faro (2011) [4K]')).toBe('El faro 2011')
})

test.each([
  [0, ''],
  [45, '45 min'],
  [60, '1h 0m'],
  [125, '2h 5m'],
])('%s minutes read "%s"', (minutes, text) => expect(formatRuntime(minutes)).toBe(text))

test('only a series with several seasons names the one that is shown', () => {
  const seasons = [1, 2].map(season => ({season, episodes: [episode('a', 1)]}))
  expect(summarizeSeasons(seasons, seasons[1])).toBe('2 temporadas · 1 episodio en T2')
  expect(summarizeSeasons([seasons[0]], seasons[0])).toBe('1 temporada · 1 episodio')
})
