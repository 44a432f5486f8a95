import {channel, episode, film, pad, range, station} from './entryMakers'
import {makeGuide} from './sampleGuide'
import type {SampleEntry, SampleList} from './sampleList.types'

const channelGroups = [
  'Noticias',
  'Deportes',
  'Música',
  'Cultura',
  'Regionales',
  'Internacionales',
  'Infantil',
]
const genres = `Acción|Aventura|Comedia|Drama|Terror|Suspenso|Romance|Fantasía|Animación|Documentales`.split(
  '|',
)
const films = [
  'Camino',
  'Sombra',
  'Puerto',
  'Verano',
  'Secreto',
  'Regreso',
  'Jardín',
  'Invierno',
  'Mensaje',
  'Viaje',
]

/** As large as the largest companies' lists: 50,000 entries. */
export function makeGrandeList(): SampleList {
  let entries: SampleEntry[] | undefined
  return {
    get entries() {
      entries ??= makeEntries()
      return entries
    },
    guide: nowMs =>
      makeGuide(
        range(500).map(number => ({channel: `senal-${number}`})),
        nowMs,
        3,
        24,
      ),
  }
}

function makeEntries(): SampleEntry[] {
  return [
    ...range(3000).map(number => {
      const group = channelGroups[number % channelGroups.length]
      const entry = channel(`Señal ${number}`, `/live/grande/demo/${number}.m3u8`, group)
      return number === 1500 ? {...entry, name: ''} : entry
    }),
    ...range(200).map(number => station(`Emisora ${number}`)),
    ...range(26_800).map(number => {
      const genre = `${genres[number % genres.length]} ${1 + (Math.floor(number / genres.length) % 4)}`
      return film(`${films[number % 7]} ${number}`, `/movie/grande/demo/${number}.mp4`, genre)
    }),
    ...range(1000).flatMap(series =>
      range(20).map(number => {
        const mark = `S${pad(Math.ceil(number / 10))}E${pad(1 + ((number - 1) % 10))}`
        return episode(`Serie Grande ${series}`, mark, `/series/grande/demo/${series}${pad(number)}.mp4`)
      }),
    ),
  ]
}
