/**
 * Makes a list that is the same on every run, since names, groups and paths are all derived from
 * an entry's number. `makePlaylist` turns each number into a pair of lines, and the word lists are
 * read round and round. Their letters all fit in Latin-1, which a caller that turns each letter
 * into one byte needs.
 */
const GENRES = [
  'Acción',
  'Comedia',
  'Drama',
  'Terror',
  'Infantil',
  'Estrenos 2024',
  'Documentales',
  'Ciencia ficción',
]
const TOPICS = [
  'Noticias',
  'Deportes',
  'Cine',
  'Música',
  'Nacionales',
  'Cultura',
  'Infantil HD',
  'Internacional',
]
const WORDS = [
  'Luna',
  'Río',
  'Camino',
  'Norte',
  'Sombra',
  'Puerto',
  'Fuego',
  'Jardín',
  'Viento',
  'Cobre',
  'Ámbar',
  'Isla',
]

const pick = (list: string[], number: number) => list[number % list.length]
/**
 * The 12 words give 144 pairs before the number at the end rises: 150 becomes "Fuego Puerto 2".
 */
const nameOf = (number: number) =>
  `${pick(WORDS, number)} ${pick(WORDS, Math.floor(number / 12) + 5)} ${Math.floor(number / 144) + 1}`

/** An M3U list as an Xtream server writes it: a third each live channels, films and episodes. */
export function makePlaylist(entryCount: number): string {
  const lines = ['#EXTM3U']
  for (let number = 0; number < entryCount; number++) {
    const account = 'subscriber42/S3cretPass'
    const third = Math.floor(number / 3)
    // The remainder by 3 picks the kind, and `third` counts within it. A series has 20 episodes in
    // two seasons of ten: entry 65 has third 21 and is "Río Puerto 1 S01E02".
    const [name, group, path] = [
      [`${nameOf(third)} HD`, pick(TOPICS, third), `${account}/${100000 + third}`],
      [
        `${nameOf(third)} (${1970 + (third % 55)})`,
        pick(GENRES, third),
        `movie/${account}/${200000 + third}.mkv`,
      ],
      [
        `${nameOf(Math.floor(third / 20))} S0${(Math.floor(third / 10) % 2) + 1}E${String((third % 10) + 1).padStart(2, '0')}`,
        `Series ${pick(GENRES, Math.floor(third / 20))}`,
        `series/${account}/${300000 + third}.mp4`,
      ],
    ][number % 3]
    lines.push(
      `#EXTINF:-1 tvg-id="id${number}.tv" tvg-name="${name}" tvg-logo="http://logos.tv.example/img/${number}.png" group-title="${group}",${name}`,
      `http://iptv.tv.example:8080/${path}`,
    )
  }
  return lines.join('\n')
}
