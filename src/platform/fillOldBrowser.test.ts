const filled = {
  Array: ['at', 'findLast', 'flat', 'flatMap'],
  String: ['at', 'replaceAll', 'matchAll'],
}

/** The module fills in what is missing as it loads. */
function loadWithout() {
  for (const [type, names] of Object.entries(filled)) {
    const {prototype} = globalThis[type as keyof typeof filled]
    for (const name of names) Reflect.deleteProperty(prototype, name)
  }
  for (const name of ['fromEntries', 'hasOwn']) Reflect.deleteProperty(Object, name)
  Reflect.deleteProperty(Promise, 'allSettled')
  jest.isolateModules(() => require('./fillOldBrowser'))
}

test('what televisions up to 2023 lack does what it does in newer browsers', async () => {
  const answer = async () => [
    [1, 2, 3].at(-1),
    'abc'.at(-2),
    [1, 2, 3, 4].findLast(value => value % 2),
    [1, [2, [3, [4]]]].flat(),
    [1, [2, [3, [4]]]].flat(Number.POSITIVE_INFINITY),
    [1, 2].flatMap((value, index) => [value, [index]]),
    'a.b.c $'.replaceAll('.', '$&-'),
    'a.b$ (c)'.replaceAll('$ (', '['),
    'abcb'.replaceAll(/b/g, match => match.toUpperCase()),
    Array.from('a1b22'.matchAll(/[a-z](\d+)/g), match => [match[1], match.index]),
    Array.from('ab'.matchAll(/x*/g), match => match.index),
    Object.fromEntries(new Map([['a', 1]])),
    Object.hasOwn({a: 1}, 'a'),
    Object.hasOwn({}, 'toString'),
    await Promise.allSettled([1, Promise.resolve(2), Promise.reject(3)]),
  ]
  const expected = await answer()
  loadWithout()
  expect(await answer()).toEqual(expected)
})
