/** Televisions up to 2023 have browsers that lack these. It has to load before all that uses them. */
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

fill(Object, 'hasOwn', (target: object, key: PropertyKey) =>
  Boolean(Reflect.getOwnPropertyDescriptor(Object(target), key)),
)
fill(Array.prototype, 'at', at)
fill(String.prototype, 'at', at)
fill(Array.prototype, 'findLast', findLast)
