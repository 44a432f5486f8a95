/** Televisions from 2020 to 2023 have browsers that lack these. It has to load before all that uses them. */
function fill(target: object, name: string, value: unknown) {
  if (!(name in target)) Object.defineProperty(target, name, {value, writable: true, configurable: true})
}

function at<T>(this: ArrayLike<T>, index: number): T | undefined {
  const place = Math.trunc(index) || 0
  return this[place < 0 ? this.length + place : place]
}

function findLast<T>(this: T[], matches: (item: T, index: number, items: T[]) => unknown): T | undefined {
  for (let index = this.length - 1; index >= 0; index--) {
    if (matches(this[index], index, this)) return this[index]
  }
}

function replaceAll(this: string, searched: string | RegExp, put: string) {
  if (typeof searched !== 'string') return this.replace(searched, put)
  return this.replace(new RegExp(searched.replace(/[$()*+.?[\\\]^{|}]/g, '\\$&'), 'g'), put)
}

function* matchAll(this: string, pattern: RegExp) {
  const search = new RegExp(pattern)
  for (let match = search.exec(this); match; match = search.exec(this)) {
    if (!match[0]) search.lastIndex++
    yield match
  }
}

function flat(items: unknown[], depth: number, all: unknown[] = []): unknown[] {
  for (const item of items) {
    if (depth >= 1 && Array.isArray(item)) flat(item, depth - 1, all)
    else all.push(item)
  }
  return all
}

function allSettled(promises: Iterable<unknown>) {
  return Promise.all(
    Array.from(promises, promise =>
      Promise.resolve(promise).then(
        value => ({status: 'fulfilled', value}),
        reason => ({status: 'rejected', reason}),
      ),
    ),
  )
}

fill(Object, 'hasOwn', (target: object, key: PropertyKey) =>
  Boolean(Reflect.getOwnPropertyDescriptor(Object(target), key)),
)
fill(Array.prototype, 'at', at)
fill(String.prototype, 'at', at)
fill(Array.prototype, 'findLast', findLast)
fill(String.prototype, 'replaceAll', replaceAll)
fill(String.prototype, 'matchAll', matchAll)
fill(Array.prototype, 'flat', function (this: unknown[], depth = 1) {
  return flat(this, depth)
})
fill(Array.prototype, 'flatMap', function (this: unknown[], change: () => unknown) {
  return flat(this.map(change), 1)
})
fill(Object, 'fromEntries', (entries: Iterable<[string, unknown]>) => {
  const made: Record<string, unknown> = {}
  for (const [name, value] of entries) made[name] = value
  return made
})
fill(Promise, 'allSettled', allSettled)
fill(globalThis, 'queueMicrotask', (work: () => void) => void Promise.resolve().then(work))
