/*
 * Plays the part of a film database: search by name, details by id, and the pictures that both
 * refer to. The titles come from two sample lists and are gathered once, at the first question.
 * The rest of the details is computed from the id, so the same title gets the same answer each
 * time.
 */
import {crc32} from 'node:zlib'
import {json, text} from '../reply'
import {getPicture} from '../source/drawPicture'
import {slugOf} from '../source/entryMakers'
import {getSampleList} from '../source/sampleLists'
import type {RestAnswer} from './rest.types'

interface Title {
  id: number
  title: string
  kind: 'movie' | 'tv'
}

const overviews = [
  'Una noche que nadie esperaba obliga a una familia a decir en voz alta lo que lleva años callando.',
  'Cuando el último barco se va, alguien en el muelle sabe más de lo que cuenta.',
  'Dos viejos rivales comparten un viaje largo, un secreto y un coche que no pasa de ochenta.',
  'Lo que empieza como un encargo sencillo termina por poner en duda a todo un pueblo.',
]
const people = [
  'Inés Valdés',
  'Marco Ferrer',
  'Lola Quiroga',
  'Teo Arana',
  'Nora Campos',
  'Iván Rueda',
  'Clara Montes',
]
const characters = ['Elena', 'Tomás', 'La inspectora', 'El capitán']

/**
 * Removes remarks in round or square brackets: "Faro (2019) [HD]" becomes "Faro". List names and
 * search texts both pass through it, so they meet in the same form.
 */
const plainTitle = (name: string) => name.replace(/\s*[([][^)\]]*[)\]]/g, '').trim()

/**
 * Filled by the first call of `getTitles` and reused from then on.
 */
let titles: Map<string, Title> | undefined

/** Films and series of the smaller lists, by kind and name. Nothing is known about comedies. */
function getTitles() {
  if (titles) return titles
  titles = new Map()
  for (const {kind, name, series, group} of ['brumal', 'nubera'].flatMap(
    list => getSampleList(list)!.entries,
  )) {
    // Entries that are neither films nor part of a series, such as live channels, have no
    // metadata.
    if ((kind !== 'movie' && !series) || group === 'Comedia') continue
    const title = series ?? plainTitle(name)
    const type = series ? 'tv' : 'movie'
    // The episodes of a series share one key, so they leave a single title. The id depends on kind
    // and name alone and not on the order of the lists, which keeps it stable between starts.
    titles.set(`${type} ${title.toLowerCase()}`, {
      id: crc32(`${type} ${title}`) % 1_000_000,
      title,
      kind: type,
    })
  }
  return titles
}

const picturesOf = ({title}: Title) => ({
  poster_path: `/${slugOf(title)}-poster.png`,
  backdrop_path: `/${slugOf(title)}-wide.png`,
})

/**
 * An id of 47 gives the year 2012, the date 2012-03-15, a film of 90 minutes, a vote of 6.7 and
 * the fourth overview.
 */
function toDetails(found: Title) {
  const {id, title, kind} = found
  // The remainder wraps around, so an offset may go past the end of the list.
  const pick = <T>(values: T[], offset: number) => values[(id + offset) % values.length]
  const year = 2005 + (id % 20)
  // The month runs from 1 to 9, so the fixed zero before it makes two digits.
  const date = `${year}-0${1 + (id % 9)}-15`
  const minutes = 88 + (id % 45)
  const own =
    kind === 'movie'
      ? {title, release_date: date, runtime: minutes}
      : {name: title, first_air_date: date, episode_run_time: [45], created_by: [{name: pick(people, 5)}]}
  return {
    id,
    ...own,
    overview: pick(overviews, 0),
    ...picturesOf(found),
    vote_average: 5.5 + (id % 35) / 10,
    credits: {
      cast: characters.map((character, index) => ({
        id: 1 + ((id + index) % people.length),
        name: pick(people, index),
        character,
      })),
      crew: kind === 'movie' ? [{name: pick(people, 5), job: 'Director'}] : [],
    },
  }
}

export const answerMovieMetadata: RestAnswer = ({method, path, url}) => {
  if (method !== 'GET') return undefined
  // The size segment after `/t/p/` may be anything and does not change the picture. Without a
  // match the empty array leaves `name` undefined.
  const [, name, shape] = /^\/t\/p\/[^/]+\/([^/]+)-(poster|wide)\.png$/.exec(path) ?? []
  if (name) {
    const headers = {'Cache-Control': 'max-age=3600'}
    return {type: 'image/png', headers, body: getPicture(name, shape as 'poster' | 'wide')}
  }

  const [, search, kind, id] = /^\/3\/(search\/)?(movie|tv)(?:\/(\d+))?$/.exec(path) ?? []
  // Exactly one of the two must be there: `/3/search/movie` and `/3/movie/47` go on, `/3/movie`
  // and `/3/search/movie/47` do not. Checking this before the key keeps other paths from getting a
  // 401.
  if (!kind || Boolean(search) === Boolean(id)) return undefined
  if (!url.searchParams.get('api_key')) return text('Missing api_key', 401)

  if (search) {
    const query = plainTitle(url.searchParams.get('query') ?? '').toLowerCase()
    const found = getTitles().get(`${kind} ${query}`)
    const named = found && {
      id: found.id,
      [kind === 'tv' ? 'name' : 'title']: found.title,
      ...picturesOf(found),
    }
    return json({results: named ? [named] : []})
  }
  // The kind has to match as well, so the id of a film finds nothing below `/3/tv/`. An unknown id
  // is passed on.
  const found = Array.from(getTitles().values()).find(title => title.kind === kind && title.id === Number(id))
  return found ? json(toDetails(found)) : undefined
}
