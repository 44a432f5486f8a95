const levels = ['log', 'debug', 'info', 'warn', 'error'] as const

test.each([
  ['a television keeps to errors', true, ['error']],
  ['a phone logs as before', false, [...levels]],
])('%s', (_, isTv, expected) => {
  const spies = levels.map(level => jest.spyOn(console, level).mockImplementation(() => {}))
  jest.isolateModules(() => {
    jest.doMock('../platform/device', () => ({isTvDevice: () => isTv, isForceTvPreview: () => false}))
    require('./installTvRuntimePerf').installTvRuntimePerf()
  })
  for (const level of levels) console[level]('x')
  expect(levels.filter((_, index) => spies[index].mock.calls.length > 0)).toEqual(expected)
  jest.restoreAllMocks()
})
