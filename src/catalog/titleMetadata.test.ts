/*
 * Drives the look-ups by title against a faked fetch on a faked clock. A test sets what the
 * service answers through `say`, and `asked` gathers the search text of the requests, so that
 * counting them shows what was remembered or shared. Answers that the module keeps outlast a
 * single test, so a title asked for earlier may not reach fetch again.
 */
import {fetchMovieArtByTitle, fetchMovieDetailsByTitle, readTitleMetadata} from './titleMetadata'

// The module reads its settings once, while it loads, so they have to be faked before that. With
// an empty key or base no look-up would get as far as fetch.
jest.mock('../config/buildSettings', () => ({
  readBuildSetting: (name: string) =>
    ({TMDB_API_KEY: 'k', TMDB_API_BASE: 'http://m', TMDB_IMAGE_BASE: 'http://i'})[name] ?? '',
}))

const found = {results: [{id: 7, title: 'Faro', poster_path: '/faro.png'}]}
const unknown = {results: []}
const poster = 'http://i/t/p/w500/faro.png'
const minute = 60_000

/** What the service says: an answer, or a status that refuses. */
let say: () => object | number
let asked: string[]

beforeEach(() => {
  jest.useFakeTimers()
  asked = []
  globalThis.fetch = jest.fn(async (url, options) => {
    asked.push(new URL(String(url)).searchParams.get('query') ?? '')
    // The wait lets look-ups overlap and gives an abort time to arrive before the answer.
    await new Promise(resolve => setTimeout(resolve, 10))
    if (options?.signal?.aborted) throw new DOMException('', 'AbortError')
    const answer = say()
    if (typeof answer === 'number') return new Response('refused', {status: answer})
    return Response.json(answer)
  })
})
afterEach(() => jest.useRealTimers())

const settle = async <Answer>(work: Promise<Answer>) => {
  // Settling is attached before the clock moves, so a rejection on the way is already handled. 50
  // ms leave room for several answers of 10 ms one after the other.
  const end = Promise.allSettled([work])
  await jest.advanceTimersByTimeAsync(50)
  return (await end)[0]
}
const askPoster = async (title: string, signal?: AbortSignal) => {
  const end = await settle(fetchMovieArtByTitle(title, signal))
  return end.status === 'fulfilled' ? end.value.poster : 'called off'
}

// Both titles give no poster at first and still none after one minute. A failure is kept for five
// minutes, so the third call asks again and makes two requests; an answer without results is kept
// for good, so it stays at one.
test.each([
  ['a failure is forgotten', 'Faro uno', 503, 2, poster],
  ['a title without art stays so', 'Faro dos', unknown, 1, ''],
])('%s after some minutes', async (_, title, answer, times, later) => {
  say = () => answer
  expect(await askPoster(title)).toBe('')
  await jest.advanceTimersByTimeAsync(minute)
  say = () => found
  expect(await askPoster(title)).toBe('')
  await jest.advanceTimersByTimeAsync(5 * minute)
  // Written with a prefix, a year and a tag, the title still has to lead to the same remembered
  // entry.
  expect(await askPoster(`LAT: ${title} (1999) [4K]`)).toBe(later)
  expect(asked).toHaveLength(times)
})

test('cards of the same title ask once, also when the first of them has gone', async () => {
  say = () => found
  const gone = new AbortController()
  const posters = Promise.all([
    askPoster('Faro tres', gone.signal),
    askPoster('Faro tres'),
    askPoster('faro tres'),
  ])
  gone.abort()
  await jest.advanceTimersByTimeAsync(100)
  expect(await posters).toEqual(['called off', poster, poster])
  // One request at most for the card that left and one for those that remain: the third card has
  // to join the second's look-up.
  expect(asked.length).toBeLessThanOrEqual(2)

  expect(await Promise.all([askPoster('Faro cuatro'), askPoster('Faro cuatro')])).toEqual([poster, poster])
  expect(asked.filter(query => query === 'Faro cuatro')).toHaveLength(1)
})

test('details that failed are asked for again; an unknown title is remembered', async () => {
  say = () => 401
  expect(await settle(fetchMovieDetailsByTitle('Faro cinco'))).toMatchObject({
    reason: {message: 'TMDB 401: refused'},
  })
  say = () => unknown
  expect(await settle(fetchMovieDetailsByTitle('Faro cinco'))).toMatchObject({value: null})
  expect(readTitleMetadata('movie', 'Faro cinco')).toBeNull()
  await settle(fetchMovieDetailsByTitle('Faro cinco'))
  // The refused request and the one without a result make two; the third call is answered from
  // memory.
  expect(asked).toHaveLength(2)
})

test('an answer that stops half-way leaves neither a title’s page nor other pictures waiting', async () => {
  // The response arrives but its body never ends, so only a time limit on reading the text can
  // finish the wait.
  globalThis.fetch = jest.fn(async () => new Response(new ReadableStream()))
  const finish = jest.fn()
  void fetchMovieDetailsByTitle('Faro cinco').then(finish, finish)
  void fetchMovieArtByTitle('Faro cinco').then(finish)
  await jest.advanceTimersByTimeAsync(minute)
  expect(finish).toHaveBeenCalledTimes(2)
})
