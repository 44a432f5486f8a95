import type {LoaderCallbacks, LoaderContext} from 'hls.js'
import {createQueuedHlsLoader} from './createQueuedHlsLoader'

type Callbacks = LoaderCallbacks<LoaderContext>

let started: string[] = []

class PlainLoader {
  stats = {}
  callbacks?: Callbacks
  load({url}: LoaderContext, _config: unknown, callbacks: Callbacks) {
    if (url === 'broken') throw new Error('Bad address')
    started.push(url)
    this.callbacks = callbacks
  }
  abort() {
    this.callbacks?.onAbort?.({} as never, {} as never, null)
  }
  destroy() {}
}

function startLoads(...urls: string[]) {
  started = []
  const Loader = createQueuedHlsLoader(PlainLoader as never, 3) as unknown as new () => PlainLoader
  return urls.map(url => {
    const loader = new Loader()
    const aborted = jest.fn()
    loader.load({url} as LoaderContext, {}, {
      onSuccess() {},
      onError() {},
      onTimeout() {},
      onAbort: aborted,
    } as never)
    return {loader, aborted}
  })
}

const finish = {
  success: ({callbacks}: PlainLoader) => callbacks?.onSuccess({} as never, {} as never, {} as never, null),
  error: ({callbacks}: PlainLoader) => callbacks?.onError({} as never, {} as never, null, {} as never),
  timeout: ({callbacks}: PlainLoader) => callbacks?.onTimeout({} as never, {} as never, null),
  abort: (loader: PlainLoader) => loader.abort(),
  'the end of its player': (loader: PlainLoader) => loader.destroy(),
}

test.each(Object.entries(finish))('a load that waits starts after %s', (_, end) => {
  const [first] = startLoads('1', '2', '3', '4', '5')
  expect(started).toEqual(['1', '2', '3'])
  end(first.loader)
  expect(started).toEqual(['1', '2', '3', '4'])
})

test('an error followed by an abort frees one place', () => {
  const [first] = startLoads('1', '2', '3', '4', '5')
  finish.error(first.loader)
  first.loader.abort()
  expect(started).toHaveLength(4)
})

test('a load that is given up while it waits never starts', () => {
  const [first, , , waiting] = startLoads('1', '2', '3', '4', '5')
  waiting.loader.abort()
  expect(waiting.aborted).toHaveBeenCalledTimes(1)
  finish.success(first.loader)
  expect(started).toEqual(['1', '2', '3', '5'])
})

test('a load that throws keeps no place', () => {
  started = []
  const Loader = createQueuedHlsLoader(PlainLoader as never, 1) as unknown as new () => PlainLoader
  const load = (url: string) => new Loader().load({url} as LoaderContext, {}, {} as never)
  expect(() => load('broken')).toThrow('Bad address')
  load('next')
  expect(started).toEqual(['next'])
})
