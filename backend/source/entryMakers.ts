import type {SampleEntry} from './sampleList.types'

/** "Ñandú TV" → "nandu-tv" */
export function slugOf(name: string) {
  return name
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '')
}

export const pad = (number: number, length = 2) => String(number).padStart(length, '0')

export const range = (count: number) => Array.from({length: count}, (_, index) => index + 1)

export function channel(name: string, path: string, group: string): SampleEntry {
  const slug = slugOf(name)
  return {name, path, group, kind: 'live', tvgId: slug, logo: `/art/${slug}-logo.png`}
}

export function station(name: string, path = `/radio/${slugOf(name)}.m3u8`): SampleEntry {
  return {name, path, group: 'Radio', kind: 'radio', logo: `/art/${slugOf(name)}-logo.png`}
}

export function film(name: string, path: string, group: string): SampleEntry {
  return {name, path, group, kind: 'movie', logo: `/art/${slugOf(name)}-poster.png`}
}

export function episode(series: string, mark: string, path: string, group = 'Series'): SampleEntry {
  return {
    name: `${series} ${mark}`,
    path,
    group,
    kind: 'series',
    series,
    logo: `/art/${slugOf(series)}-poster.png`,
  }
}
