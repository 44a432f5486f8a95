/*
 * Turns entries into M3U or XSPF and guide programmes into XMLTV, with the origin put before paths
 * and optional parts left out where they have no value.
 */
import type {GuideProgram, SampleEntry} from './sampleList.types'

export function writeM3u(entries: SampleEntry[], origin: string): string {
  const lines = ['#EXTM3U']
  for (const {name, path, group, tvgId, logo} of entries) {
    const id = tvgId ? ` tvg-id="${tvgId}"` : ''
    const picture = logo ? ` tvg-logo="${origin}${logo}"` : ''
    // An entry takes two lines, its description and then its address. Nothing is put between
    // origin and path, so a path needs its leading slash.
    lines.push(`#EXTINF:-1${id}${picture} group-title="${group}",${name}`, origin + path)
  }
  return `${lines.join('\n')}\n`
}

/**
 * `&` has to go first: after `<`, it would turn `&lt;` into `&amp;lt;`. Quotes are escaped so that
 * the result can stand inside an attribute.
 */
const escapeXml = (text: string) =>
  text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('"', '&quot;')

export function writeXspf(entries: SampleEntry[], origin: string): string {
  const tracks = entries.map(({name, path, group, tvgId, logo}) => {
    const id = tvgId ? `<identifier>${tvgId}</identifier>` : ''
    const picture = logo ? `<image>${escapeXml(origin + logo)}</image>` : ''
    const location = `<location>${escapeXml(origin + path)}</location>`
    return `<track><title>${escapeXml(name)}</title>${location}${id}${picture}<meta rel="group">${escapeXml(group)}</meta></track>`
  })
  return `<?xml version="1.0" encoding="UTF-8"?>
<playlist version="1" xmlns="http://xspf.org/ns/0/">
<trackList>
${tracks.join('\n')}
</trackList>
</playlist>
`
}

export function writeXmltv(programs: GuideProgram[]): string {
  const rows = programs.map(({channel, start, stop, title}) => {
    // A programme with a null stop gets no attribute at all, not an empty one.
    const end = stop ? ` stop="${stop}"` : ''
    return `<programme start="${start}"${end} channel="${escapeXml(channel)}"><title>${escapeXml(title)}</title></programme>`
  })
  return `<?xml version="1.0" encoding="UTF-8"?>\n<tv>\n${rows.join('\n')}\n</tv>\n`
}
