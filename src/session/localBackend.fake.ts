import {request} from 'node:http'
import {configure} from '@testing-library/react-native'
import {type Backend, startBackend} from '../../backend/startBackend'

type Answer = {status: number; type: string; text: string}

/** The project's own backend, at the other end of every request that the client sends. */
export async function connectLocalBackend() {
  // It answers in no time, except on a busy machine.
  configure({asyncUtilTimeout: 40_000})
  const backend: Backend = await startBackend({port: 0, testDoor: true})
  let isReachable = true
  let held: {on: string; isFree: Promise<void>}[] = []
  const takeHold = (path: string, body: unknown) => {
    const hold = held.find(({on}) => path === on || new RegExp(`\\b${on}\\b`).test(String(body)))
    held = held.filter(other => other !== hold)
    return hold?.isFree
  }

  const send = (method: string, path: string, headers: Record<string, string>, body?: string) =>
    new Promise<Answer>((resolve, reject) => {
      const url = new URL(path, backend.origin.replace('localhost', '127.0.0.1'))
      const sent = request(url, {method, headers}, response => {
        const chunks: Buffer[] = []
        response.on('data', chunk => chunks.push(chunk))
        response.on('end', () => {
          const type = String(response.headers['content-type'] ?? '')
          resolve({status: response.statusCode ?? 0, type, text: Buffer.concat(chunks).toString()})
        })
      })
      sent.on('error', () => reject(new TypeError('Failed to fetch')))
      sent.end(body)
    })

  globalThis.fetch = (async (url: string, options: RequestInit = {}) => {
    if (!isReachable) throw new TypeError('Network request failed')
    const {pathname, search} = new URL(url)
    const headers = options.headers as Record<string, string>
    const isFree = takeHold(pathname, options.body)
    const answer = await send(
      options.method ?? 'GET',
      pathname + search,
      headers ?? {},
      options.body as string,
    )
    await isFree
    return {
      ok: answer.status < 300,
      status: answer.status,
      headers: new Headers({'content-type': answer.type}),
      text: async () => answer.text,
    }
  }) as unknown as typeof fetch

  return {
    origin: backend.origin,
    close: backend.close,
    setReachable: (reachable: boolean) => {
      isReachable = reachable
    },
    /** Rules for coming calls. */
    next: (...rules: object[]) => send('POST', '/test/next', {}, JSON.stringify(rules)),
    /** The next request for an operation or a path is done, and its answer gets lost. */
    loseAnswer: (on: string) => {
      const isFree = Promise.reject<void>(new TypeError('Network request failed'))
      isFree.catch(() => {})
      held.push({on, isFree})
    },
    /** The answer to the next request for an operation or a path stays away until it is let go. */
    hold: (on: string) => {
      let letGo = () => {}
      held.push({
        on,
        isFree: new Promise(resolve => {
          letGo = resolve
        }),
      })
      return () => letGo()
    },
    reset: () => send('POST', '/test/reset', {}),
    listCalls: async (): Promise<
      {on: string; query?: string; variables?: Record<string, unknown>; authorization?: string}[]
    > => JSON.parse((await send('GET', '/test/calls', {})).text),
  }
}
