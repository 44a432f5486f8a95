import type {TitleCard} from '../catalog/titleCards'
import {buildHomeHeroPool, type ModulePreviewRows, shouldShowTvUserGreeting} from './homeHero'

const title = (kind: 'movie' | 'series', name: string, progressRatio?: number): TitleCard => ({
  key: name,
  kind,
  title: name,
  coverUrl: '',
  ...(progressRatio && {continueFrom: {progressRatio, positionMillis: 60_000, durationMillis: 120_000}}),
})
const rows: ModulePreviewRows = {
  topViewed: ['Uno', 'Dos'].map(name => ({
    key: name,
    title: name,
    logo: '',
    channel: {name, streamUrl: name},
  })),
  topMovies: [title('movie', 'Mar'), title('movie', 'uno'), title('movie', 'Sal')],
  topSeries: [title('series', 'Mar'), title('series', 'Faro')],
}
const all = new Set(['live', 'movie', 'series'])
const read = (options: Partial<Parameters<typeof buildHomeHeroPool>[0]>) =>
  buildHomeHeroPool({rows, allowed: all, ...options}).map(slide => `${slide.heroSection} ${slide.title}`)

test.each([
  [
    'the modules take turns, and no title stands twice',
    {},
    ['live Uno', 'movie Mar', 'series Faro', 'live Dos', 'movie Sal'],
  ],
  [
    'a module that is off gives nothing',
    {allowed: new Set(['movie'])},
    ['movie Mar', 'movie uno', 'movie Sal'],
  ],
  ['what was begun stands alone', {begun: [title('series', 'Faro', 0.4)]}, ['series Faro']],
  [
    'what was begun in a module that is off is left out',
    {begun: [title('series', 'Faro', 0.4)], allowed: new Set(['live'])},
    ['live Uno', 'live Dos'],
  ],
  ['no more than asked for', {maxItems: 2}, ['live Uno', 'movie Mar']],
])('%s', (_, options, slides) => expect(read(options)).toEqual(slides))

test('only who signed in is greeted', () => {
  expect(shouldShowTvUserGreeting('USER_LOGIN', 'x')).toBe(true)
  expect(shouldShowTvUserGreeting('OPEN', 'x') || shouldShowTvUserGreeting('USER_LOGIN', ' ')).toBe(false)
})
