/*
 * Builds a provider's sample list, whose channels, stations, films and episodes are fixed when it
 * is made, while its guide is worked out from the time that the caller hands in.
 */
import {channel, episode, film, pad, range, station} from './entryMakers'
import {makeGuide} from './sampleGuide'
import type {SampleList} from './sampleList.types'

const groups = ['Generales', 'Noticias', 'Deportes']
/**
 * Split at line breaks too, or `Quinto piso` and `La carrera del siglo` would be one film.
 */
const films =
  `El faro de abril|Lluvia en la ciudad|La apuesta|Nueve vidas|Camino a casa|El violín azul|Quinto piso
La carrera del siglo|Verano del 82|El huésped|Palabras cruzadas|La isla de enfrente`.split(/[|\n]/)

export function makeNuberaList(): SampleList {
  return {
    entries: [
      ...range(30).map(number =>
        channel(`Nubera ${number}`, `/tv/nubera-${pad(number)}.m3u8`, groups[(number - 1) % groups.length]),
      ),
      ...range(4).map(number => station(`Radio Nubera ${number}`)),
      ...films.map((name, index) =>
        film(name, `/movie/nubera/demo/${2001 + index}.mp4`, index % 2 ? 'Drama' : 'Aventura'),
      ),
      ...['Valle Escondido', 'Guardia Nocturna', 'La Editorial'].flatMap((title, series) =>
        range(4).map(number =>
          episode(title, `S01E${pad(number)}`, `/series/nubera/demo/${series + 1}01${pad(number)}.mp4`),
        ),
      ),
    ],
    // With 3 hours before and 12 in all, the starts run from 3 hours before the present hour to 8
    // after it.
    guide: nowMs =>
      makeGuide(
        range(12).map(number => ({channel: `nubera-${number}`})),
        nowMs,
        3,
        12,
      ),
  }
}
