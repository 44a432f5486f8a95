import {giveLoopTurn} from '../platform/giveLoopTurn'
import {Utf8Decoder} from '../platform/Utf8Decoder'

export const DEFAULT_TIMEOUT_MS = 25_000
const BYTES_BETWEEN_TURNS = 500_000

/** Answers as soon as the server does; its body is still to be read. */
export async function fetchWithTimeout(
  url: string,
  options: RequestInit,
  timeoutMs?: number,
): Promise<Response> {
  const abort = new AbortController()
  const caller = options.signal
  const passOn = () => abort.abort(caller?.reason)
  if (caller?.aborted) passOn()
  else caller?.addEventListener('abort', passOn, {once: true})

  const timer = setTimeout(() => abort.abort(), toTimeoutMs(timeoutMs))
  try {
    return await fetch(url, {...options, signal: abort.signal})
  } catch (error) {
    // Devices reject an aborted request as if the network had failed.
    if (abort.signal.aborted && !isTimeout(error))
      throw new DOMException('The request was aborted.', 'AbortError')
    throw error
  } finally {
    clearTimeout(timer)
  }
}

/** Reads for as long as data comes, and gives up after a silence of `timeoutMs`. */
export async function readTextWithTimeout(
  response: Response,
  timeoutMs?: number,
  decoder: InstanceType<typeof Utf8Decoder> = new Utf8Decoder(),
): Promise<string> {
  if (!response.body) return response.text()
  const reader = response.body.getReader()
  let text = ''
  let bytesSinceTurn = 0
  while (true) {
    const {done, value} = await readChunk(reader, toTimeoutMs(timeoutMs))
    if (done) return text + decoder.decode()
    text += decoder.decode(value, {stream: true})
    bytesSinceTurn += value.length
    if (bytesSinceTurn < BYTES_BETWEEN_TURNS) continue
    // What has come already is read without a pause: the remote's keys would wait for the end.
    await giveLoopTurn()
    bytesSinceTurn = 0
  }
}

function readChunk(reader: ReadableStreamDefaultReader<Uint8Array>, timeoutMs: number) {
  return new Promise<ReadableStreamReadResult<Uint8Array>>((resolve, reject) => {
    const timer = setTimeout(() => {
      reject(new Error('timeout while reading the body'))
      reader.cancel().catch(() => {})
    }, timeoutMs)
    reader
      .read()
      .then(resolve, reject)
      .finally(() => clearTimeout(timer))
  })
}

function toTimeoutMs(timeoutMs?: number): number {
  return Math.max(1000, Number(timeoutMs) || DEFAULT_TIMEOUT_MS)
}

export function isTimeout(error: unknown): boolean {
  const {name, message} = (error ?? {}) as Partial<Error>
  return name === 'AbortError' || /aborted|timeout/i.test(message ?? '')
}
