import type {IncomingMessage, ServerResponse} from 'node:http'

/** What a path answers. The server sends it, so that the test door can hold it back. */
export interface Reply {
  status?: number
  type?: string
  headers?: Record<string, string | number>
  body?: string | Buffer
  /** Writes the body piece by piece, in place of `body`. */
  stream?: (response: ServerResponse) => void
}

export const json = (value: unknown, status = 200): Reply => ({
  status,
  type: 'application/json; charset=utf-8',
  body: JSON.stringify(value),
})

export const text = (body: string, status = 200, type = 'text/plain'): Reply => ({
  status,
  type: `${type}; charset=utf-8`,
  body,
})

/** For what others made: opened by a link, it would run its scripts as the app. */
export const neverAPage = {'Content-Security-Policy': 'sandbox'}

export const notFound = () => text('Not found', 404)

export function sendReply(reply: Reply, request: IncomingMessage, response: ServerResponse) {
  const {status = 200, type, headers = {}, body, stream} = reply
  if (type) response.setHeader('Content-Type', type)
  if (!response.hasHeader('Cache-Control')) response.setHeader('Cache-Control', 'no-store')
  for (const [name, value] of Object.entries(headers)) response.setHeader(name, value)
  response.statusCode = status

  if (request.method === 'HEAD' || !stream) {
    if (body !== undefined) response.setHeader('Content-Length', Buffer.byteLength(body))
    response.end(request.method === 'HEAD' ? undefined : body)
  } else {
    stream(response)
  }
}

/** Bytes of a file, or the part of them that a player asks for. */
export function fileReply(bytes: Buffer, type: string, range = '', headers: Reply['headers'] = {}): Reply {
  const whole = {type, headers: {'Accept-Ranges': 'bytes', ...headers}}
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(range) ?? []
  if (!from && !to) return {...whole, body: bytes}

  const start = from ? Number(from) : Math.max(0, bytes.length - Number(to))
  const end = from && to ? Math.min(Number(to), bytes.length - 1) : bytes.length - 1
  if (start > end) {
    return {status: 416, headers: {'Content-Range': `bytes */${bytes.length}`}, body: ''}
  }
  return {
    ...whole,
    status: 206,
    headers: {...whole.headers, 'Content-Range': `bytes ${start}-${end}/${bytes.length}`},
    body: bytes.subarray(start, end + 1),
  }
}

/** Answers undefined for a body over the limit. */
export async function readBody(request: IncomingMessage, limit = 20 * 2 ** 20): Promise<string | undefined> {
  const chunks: Buffer[] = []
  let size = 0
  for await (const chunk of request) {
    size += chunk.length
    if (size <= limit) chunks.push(chunk)
  }
  return size > limit ? undefined : Buffer.concat(chunks).toString('utf8')
}
