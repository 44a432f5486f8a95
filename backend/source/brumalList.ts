import {channel, episode, film, pad, range, slugOf, station} from './entryMakers'
import {makeGuide} from './sampleGuide'
import type {SampleEntry, SampleList} from './sampleList.types'

const groups = ['Noticias', 'Deportes', 'Música', 'Cultura', 'Regionales']

const actionFilms =
  `La marea (2019)|Tú, nadie más|Ruta de sal [4K]|Faro norte|Casa Doce|El paso del cóndor|Contrarreloj
Los siete del muelle|Frontera roja|Punto ciego|La última guardia|Tierra quemada|Cien metros|El túnel|Bajo cero
Zona de impacto|El mensajero|Operación Albatros|Sin retorno|La caza|Doble fondo|Tormenta de arena|El desvío
Código marino|Noche de hierro|Los olvidados|Vuelo 308|La emboscada|Mar abierto|El relevo`.split(/[|\n]/)

const dramaFilms =
  `Sin portada|Portada rota|Página por portada|Las horas lentas|Cartas a Elena|El jardín de invierno
La casa de mi abuela|Septiembre|Lo que no dijimos|Un lugar en el río|La profesora|Ceniza|Los domingos|Agua dulce
El peso del aire|Hermanas|Ventana al patio|La promesa|Tren de la costa|Después de la lluvia`.split(/[|\n]/)

const comedyFilms =
  `Suegros a bordo|Mudanza exprés|El peor camarero|Vacaciones con mi jefe|Tres bodas y un loro
Se vende vecino|La receta secreta|Cuñados al rescate|Perdidos en el súper|Mi tía influencer`.split(/[|\n]/)

function makeChannels(): SampleEntry[] {
  const numbered = range(100).map(number => {
    const entry = channel(
      `Canal ${number}`,
      `/tv/canal-${pad(number, 3)}.m3u8`,
      groups[(number - 1) % groups.length],
    )
    if (number === 3) entry.logo = '/art/rota-canal-3.png'
    if (number === 4) delete entry.logo
    if (number === 5) delete entry.tvgId
    if (number === 6) entry.untyped = true
    return entry
  })
  const satellites = ['live/brumal/demo/301.m3u8', 'live/brumal/demo/302.m3u8', 'live/brumal/demo/303.m3u8']
  satellites.push('live/brumal/demo/304.ts', 'brumal/demo/305.ts', 'brumal/demo/306')

  return [
    ...numbered,
    channel('Infantil Uno', '/live/brumal/demo/201.m3u8', 'Infantil'),
    channel('Sala 24', '/live/brumal/demo/202.m3u8', 'Cine y Series'),
    ...satellites.map((path, index) => channel(`Satélite ${index + 1}`, `/${path}`, 'Satélite')),
    ...['Ñandú TV', 'Nube TV', 'Oeste TV'].map(name =>
      channel(name, `/tv/${slugOf(name)}.m3u8`, 'Regionales'),
    ),
    channel('Señal caída', '/tv/senal-caida.m3u8', 'Señales'),
    channel('Señal congelada', '/tv/senal-congelada.m3u8', 'Señales'),
    channel('Señal con clave', '/tv/senal-con-clave.m3u8?token=demo', 'Señales'),
    ...range(6).map(number => channel(`Zona ${number}`, `/tv/zona-${number}.m3u8`, 'Señales')),
  ]
}

function makeFilms(): SampleEntry[] {
  const genres = {Acción: actionFilms, Drama: dramaFilms, Comedia: comedyFilms}
  const films = Object.entries(genres).flatMap(([genre, names]) => names.map(name => ({name, genre})))
  return films.map(({name, genre}, index) => {
    const entry = film(name, `/movie/brumal/demo/${1001 + index}.mp4`, genre)
    if (name === 'Faro norte') entry.path = '/cine/faro-norte.mp4'
    if (name === 'La marea (2019)') entry.path = '/cine/la-marea.mp4'
    if (name === 'Sin portada') delete entry.logo
    if (name === 'Portada rota') entry.logo = '/art/rota-portada.png'
    if (name === 'Página por portada') entry.logo = '/ficha/pagina-por-portada'
    return entry
  })
}

/** An address for each episode, the same wherever the episode is listed. */
function episodePath(series: number, season: number, number: number) {
  return `/series/brumal/demo/${series}${pad(season)}${pad(number)}.mp4`
}

function makeSeason(title: string, series: number, season: number, count: number, mark = 'S') {
  return range(count).map(number => {
    const label = mark === 'x' ? `${season}x${pad(number)}` : `${mark}${pad(season)}E${pad(number)}`
    return episode(title, label, episodePath(series, season, number))
  })
}

function makeSeries(): SampleEntry[] {
  const others = ['Barrio Alto', 'El Archivo', 'Hotel Miramar', 'Las Inspectoras', 'Los Vega', 'Marea Alta']
  others.push('Notaría Central', 'Turno de Noche')
  return [
    ...makeSeason('Puerto Gris', 1, 1, 2).reverse(),
    ...makeSeason('La marea', 2, 1, 3),
    ...makeSeason('La marea', 2, 2, 3),
    episode('La marea', 'Temporada 1 [Especial]', episodePath(2, 1, 99)),
    ...makeSeason('Línea Norte', 3, 1, 2, 'x'),
    ...makeSeason('Línea Norte', 3, 2, 2, 'x'),
    ...makeSeason('Línea Norte', 3, 10, 2),
    ...range(2).map(number => episode('Casa Doce', `T1E${pad(number)}`, episodePath(4, 1, number))),
    ...others.flatMap((title, index) => makeSeason(title, 5 + index, 1, 2)),
  ]
}

export function makeBrumalList(): SampleList {
  const stations = range(7).map(number => station(`Onda ${number}`))
  const brisa: SampleEntry = {...station('Brisa FM', '/tv/brisa-fm.m3u8'), group: 'Música', untyped: true}

  return {
    entries: [...makeChannels(), ...stations, brisa, ...makeFilms(), ...makeSeries()],
    guide: nowMs => {
      const channels = range(20).map(number => ({
        channel: number === 5 ? 'Canal 5' : `canal-${number}`,
        localTimes: number === 2,
        withoutStop: number === 7,
        nothingNow: number === 8,
      }))
      return makeGuide(channels, nowMs, 3, 12)
    },
    episodes: {
      'Puerto Gris': [...makeSeason('Puerto Gris', 1, 1, 8), ...makeSeason('Puerto Gris', 1, 2, 4)],
      'Línea Norte': makeSeason('Línea Norte', 3, 1, 2, 'x').concat(makeSeason('Línea Norte', 3, 2, 1, 'x')),
    },
  }
}
