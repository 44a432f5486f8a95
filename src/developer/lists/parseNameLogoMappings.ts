import type {ChannelLogoByNameInput} from '../api/lists'

/**
 * Reads pasted lines of names and logos. With tabs and semicolons the logo stands second and the guide's id third;
 * with commas the logo stands last. What names no logo is left out.
 */
export function parseNameLogoMappings(text: string): ChannelLogoByNameInput[] {
  return text.split(/\r?\n/).flatMap(untrimmed => {
    const line = untrimmed.trim()
    if (!line || /^(nombre|name)\s*[,;\t]/i.test(line)) return []
    const separator = ['\t', ';'].find(mark => line.includes(mark))
    const [name = '', url = '', tvgId = ''] = separator ? splitTrimmed(line, separator) : readCommas(line)
    const mapping = {name: stripQuotes(name), logoUrl: stripQuotes(url)}
    if (!mapping.name || !/^https?:\/\//i.test(mapping.logoUrl)) return []
    return [tvgId ? {...mapping, tvgId} : mapping]
  })
}

/** Names may hold commas themselves. */
function readCommas(line: string): string[] {
  const [, name, url] = /^(.+?),(https?:\/\/\S+)$/i.exec(line) ?? []
  if (name) return [stripQuotes(name), url]

  const fields = splitTrimmed(line, ',')
  const url2 = fields.pop() ?? ''
  if (fields.length >= 2 && !/^https?:\/\//i.test(fields[1])) return [fields[0], url2, fields[1]]
  return [stripQuotes(fields.join(',')), url2]
}

const splitTrimmed = (line: string, mark: string) => line.split(mark).map(field => field.trim())

const stripQuotes = (text: string) => text.trim().replace(/^"|"$/g, '').trim()
