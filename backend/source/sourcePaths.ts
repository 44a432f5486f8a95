/*
 * Answers the addresses of a sample provider: account links, lists, pictures, clips and streams.
 * The first folder of the path picks the branch, and the branch checks the rest before it builds a
 * reply, so a known folder with an unfit rest ends in not found. Playlists asked for by account
 * and by file name go through the same function, and texts written from sample lists are kept for
 * later requests.
 */
import {readFileSync} from 'node:fs'
import {join} from 'node:path'
import {notFound, type Reply, text} from '../reply'
import {endlessReply, filmReply, type LiveClip, livePlaylist, liveReply, segmentReply} from './clips'
import {getPicture, type PictureShape} from './drawPicture'
import {makePersonalText} from './personalList'
import {getSampleList} from './sampleLists'
import {writeM3u, writeXmltv, writeXspf} from './writeList'

/** What the sample provider answers, or undefined when the address isn't its own. */
export function answerSource(url: URL, origin: string, range?: string): Reply | undefined {
  const path = url.pathname
  if (path === '/get.php' || path === '/xmltv.php') return answerAccount(url, origin)
  // Without a match `folder` stays undefined, and the path falls through to the last line.
  const [, folder, rest = ''] = /^\/(lists|tv|radio|clips|cine|art|live|movie|series)\/(.+)$/.exec(path) ?? []

  if (folder === 'lists') return answerList(rest, origin)
  if (folder === 'art') return answerPicture(decodeURIComponent(rest))
  if (folder === 'clips') return rest.endsWith('.ts') ? segmentReply(rest.slice(0, -3)) : notFound()
  if (folder === 'tv' || folder === 'radio') return answerNamedStream(folder, rest)
  if (folder === 'cine')
    return rest.endsWith('.mp4') && rest !== 'faro-norte.mp4' ? filmReply('mp4', range) : notFound()
  if (folder === 'live') {
    // `/live/personal/demo/11.m3u8` is a playlist; the same address with `.ts` or no ending is one
    // endless stream.
    if (/^[^/]+\/[^/]+\/\d+\.m3u8$/.test(rest)) return liveReply('tv')
    return /^[^/]+\/[^/]+\/\d+(\.ts)?$/.test(rest) ? endlessReply() : notFound()
  }
  // Just `movie` and `series` are left here.
  if (folder) {
    const [, type] = /^[^/]+\/[^/]+\/\d+\.(mp4|mkv)$/.exec(rest) ?? []
    return type ? filmReply(type as 'mp4' | 'mkv', range) : notFound()
  }
  // An account's stream without a folder, such as `/personal/demo/12`. Undefined leaves other
  // addresses to the caller.
  return /^\/[^/]+\/[^/]+\/\d+(\.ts)?$/.test(path) ? endlessReply() : undefined
}

function answerNamedStream(clip: LiveClip, rest: string): Reply {
  if (rest === 'senal-sin-fin.ts') return endlessReply()
  if (!/^[^/]+\.m3u8$/.test(rest) || rest === 'senal-caida.m3u8') return notFound()
  // The spread keeps the rest of a live reply, while the playlist stays at one fixed moment
  // however often it is read.
  if (rest === 'senal-congelada.m3u8') return {...liveReply(clip), body: livePlaylist(clip, frozenAtMs)}
  return liveReply(clip)
}

/** Any moment whose window has no join in it. */
const frozenAtMs = 560_000

const listTexts = new Map<string, string>()

function listText(name: string, format: string, origin: string): string | undefined {
  if (name === 'personal' && format === 'm3u') return makePersonalText(origin)
  const list = getSampleList(name)
  if (!list) return undefined

  // The origin belongs to the key because the writers put it before each address.
  const key = `${origin} ${name} ${format}`
  const known = listTexts.get(key)
  if (known) return known
  const written = format === 'xspf' ? writeXspf(list.entries, origin) : writeM3u(list.entries, origin)
  listTexts.set(key, written)
  return written
}

function answerList(file: string, origin: string): Reply {
  // A web page with status 200 under the name of a list.
  if (file === 'pagina.m3u')
    return text('<!doctype html><title>Proveedor</title><h1>Bienvenido</h1>', 200, 'text/html')
  const [, name = '', format = ''] = /^([^/]+)\.(m3u|xspf)$/.exec(file) ?? []
  const body = listText(name, format, origin)
  return body ? text(body, 200, format === 'xspf' ? 'application/xspf+xml' : 'audio/x-mpegurl') : notFound()
}

function answerAccount({pathname, searchParams}: URL, origin: string): Reply {
  const name = searchParams.get('username') ?? ''
  // Checked before the list is looked up, so a wrong password gives 403 for unknown names too.
  if (searchParams.get('password') !== 'demo') return text('Forbidden', 403)
  if (pathname === '/get.php') return answerList(`${name}.m3u`, origin)
  const list = getSampleList(name)
  return list ? text(writeXmltv(list.guide(Date.now())), 200, 'application/xml') : notFound()
}

function answerPicture(file: string): Reply {
  // The name reaches to the last hyphen: `calle-mayor-poster.png` gives `calle-mayor` and
  // `poster`.
  const [, name, shape] = /^([^/]+)-(poster|wide|logo)\.png$/.exec(file) ?? []
  if (!name || name.startsWith('rota')) return notFound()
  const isCompanyLogo = shape === 'logo' && ['brumal', 'nubera'].includes(name)
  return {
    type: 'image/png',
    headers: {'Cache-Control': 'max-age=3600'},
    body: isCompanyLogo
      ? readFileSync(join(__dirname, `../logos/${name}.png`))
      : getPicture(name, shape as PictureShape),
  }
}
