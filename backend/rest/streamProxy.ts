import {Readable} from 'node:stream'
import {isOwnOrigin} from '../isOwnOrigin'
import {json, neverAPage, type Reply, text} from '../reply'
import {filmDurationSec} from '../source/clips'
import type {RestAnswer, RestRequest} from './rest.types'

const maxListBytes = 100 * 2 ** 20
const answerTimeoutMs = 30_000

function targetOf({url}: RestRequest): URL | undefined {
  const target = url.searchParams.get('url') ?? ''
  if (!URL.canParse(target)) return undefined
  const parsed = new URL(target)
  return /^https?:$/.test(parsed.protocol) ? parsed : undefined
}

/** The limit is for the first answer: a long list may arrive for minutes. */
async function ask(target: URL, headers?: Headers) {
  const stopper = new AbortController()
  const giveUp = setTimeout(() => stopper.abort(), answerTimeoutMs)
  const answer = await fetch(target, {headers, signal: stopper.signal}).catch(() => undefined)
  clearTimeout(giveUp)
  return {answer, stop: () => stopper.abort()}
}

const noTarget = () => text('Falta la dirección http(s) en «url».', 400)
const away = () => text('El proveedor IPTV no responde.', 502)

function refusalText(status: number) {
  if (status === 404) return 'La lista no existe o fue movida (HTTP 404).'
  return `El proveedor respondió HTTP ${status}${status === 403 ? ': acceso denegado' : ''}.`
}

async function fetchPlaylist(request: RestRequest): Promise<Reply> {
  const target = targetOf(request)
  if (!target) return noTarget()
  const {answer} = await ask(target)
  if (!answer) return away()
  if (!answer.ok) return text(refusalText(answer.status), 502)
  try {
    const chunks: Uint8Array[] = []
    let size = 0
    for await (const chunk of answer.body ?? []) {
      size += chunk.length
      if (size > maxListBytes) return text('La lista es demasiado grande.', 413)
      chunks.push(chunk)
    }
    return {type: 'text/plain; charset=utf-8', body: Buffer.concat(chunks)}
  } catch {
    return away()
  }
}

/** Who can't reach the provider can't follow the addresses in its lists either. */
function leadThroughHere(list: string, listUrl: string, asked: URLSearchParams) {
  const lead = (address: string) => {
    const target = URL.canParse(address, listUrl) ? new URL(address, listUrl) : undefined
    // A key may stand in the list itself.
    if (!target || !/^https?:$/.test(target.protocol)) return address
    const query = new URLSearchParams({url: target.href})
    for (const name of ['ref', 'ua']) if (asked.get(name)) query.set(name, asked.get(name)!)
    return `/stream?${query}`
  }
  return list
    .replace(/^(?!#)\S.*$/gm, line => lead(line.trim()))
    .replace(/(?<=URI=")[^"]+/g, address => lead(address))
}

/** A longer list is a whole catalog, no stream's: to change it would keep everybody else waiting. */
const maxStreamListBytes = 5 * 2 ** 20

/** Providers call their lists anything from text to video: only the first letters tell. */
async function* readPieces(body: AsyncIterable<Uint8Array>, changeList: (list: string) => string) {
  let list: Uint8Array[] | undefined
  let size = 0
  for await (const piece of body) {
    if (size === 0 && /^\s*#EXTM3U/.test(Buffer.from(piece.subarray(0, 20)).toString())) list = []
    size += piece.length
    if (list && size > maxStreamListBytes) {
      yield* list
      list = undefined
    }
    if (list) list.push(piece)
    else yield piece
  }
  if (list) yield changeList(Buffer.concat(list).toString())
}

const passedHeaders = ['accept-ranges', 'content-length', 'content-range']

async function passStream(request: RestRequest): Promise<Reply> {
  const target = targetOf(request)
  if (!target) return noTarget()
  const {searchParams} = request.url
  const headers = new Headers()
  if (searchParams.get('ref')) headers.set('Referer', searchParams.get('ref')!)
  if (searchParams.get('ua')) headers.set('User-Agent', searchParams.get('ua')!)
  // A part of a list is none.
  const {range} = request.headers
  if (range && !/\.m3u8?$/i.test(target.pathname)) headers.set('Range', range)

  const {answer: upstream, stop} = await ask(target, headers)
  if (!upstream) return away()

  // An encoded body was unpacked on its way, so its length no longer holds.
  const kept = upstream.headers.has('content-encoding') ? [] : passedHeaders
  const passed: Record<string, string> = {...neverAPage}
  for (const name of kept) if (upstream.headers.has(name)) passed[name] = upstream.headers.get(name)!
  if (searchParams.get('inline') === '1' && isSampleFilm(target, request.state.origin)) {
    passed['x-tovix-duration-sec'] = String(filmDurationSec)
  }
  const reply = {
    status: upstream.status,
    type: upstream.headers.get('content-type') ?? 'application/octet-stream',
    headers: passed,
  }
  if (request.isHead || !upstream.body) {
    stop()
    return reply
  }

  const {transfers} = request.state
  const {body, url} = upstream
  return {
    ...reply,
    stream: response => {
      const transfer = {url: target.href, stop: () => response.destroy()}
      transfers.add(transfer)
      response.on('close', () => {
        transfers.delete(transfer)
        stop()
      })
      const changeList = (list: string) => {
        response.removeHeader('Content-Length')
        return leadThroughHere(list, url, searchParams)
      }
      const pieces = Readable.from(readPieces(body, changeList))
      pieces.on('error', () => response.destroy())
      pieces.pipe(response)
    },
  }
}

const isSampleFilm = ({origin, pathname}: URL, ownOrigin: string) =>
  origin === ownOrigin && /^\/(movie|series|cine)\//.test(pathname)

/** The address behind a proxy address, or the address itself. */
function upstreamOf(address: unknown) {
  if (typeof address !== 'string' || !URL.canParse(address)) return undefined
  const inner = new URL(address).searchParams.get('url')
  return new URL(inner && URL.canParse(inner) ? inner : address).href
}

function terminate({body, state}: RestRequest): Reply {
  const wanted = [upstreamOf(body.upstreamUrl), upstreamOf(body.proxyUrl)]
  const ending = Array.from(state.transfers).filter(({url}) => wanted.includes(url))
  for (const {stop} of ending) stop()
  return json({ok: true, terminated: ending.length})
}

function describe({url, ip}: RestRequest): Reply {
  const address = (url.searchParams.get('url') ?? '').toLowerCase()
  const isRadio = address.includes('/radio/')
  const codecs = {video: isRadio ? null : 'h264', audio: 'aac'}
  const format = /\.(m3u8|mp4|mkv)\b/.exec(address)?.[1].replace('m3u8', 'hls') ?? 'ts'
  return json({
    ok: true,
    device: {id: url.searchParams.get('device') ?? 'web', label: ip},
    source: codecs,
    output: {...codecs, format},
    transcode: {effective: 'none', label: 'sin conversión'},
    request: {format: url.searchParams.get('format') ?? format},
  })
}

/** A foreign website's scripts and pictures carry no origin, and would reach this machine's network through it. */
function isForeign({headers, state}: RestRequest) {
  const sender = headers.origin ?? headers.referer ?? ''
  return headers['sec-fetch-site'] === 'cross-site' && !isOwnOrigin(sender, state.origin, headers.host)
}

export const answerStreamProxy: RestAnswer = request => {
  if (/^\/(playlist-fetch|stream)$/.test(request.path) && isForeign(request)) {
    return text('Only pages of the app may fetch through this backend.', 403)
  }
  const answers: Record<string, (request: RestRequest) => Reply | Promise<Reply>> = {
    'GET /playlist-fetch': fetchPlaylist,
    'GET /stream': passStream,
    'GET /stream/stats': describe,
    'POST /stream/terminate': terminate,
  }
  return answers[`${request.method} ${request.path}`]?.(request)
}
