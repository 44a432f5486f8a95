type Surroundings = {
  build?: Record<string, string>
  /** The page's `__TOVIX_RUNTIME_CONFIG__`. */
  page?: Record<string, unknown>
  /** The page's address; without one the code runs on a device. */
  url?: string
  /** "host:port" of the development server. */
  devServer?: string
}

/** Settings are read once, when their module loads: this loads a module anew in the surroundings of one case. */
export function withSettings<T>({build = {}, page, url, devServer = ''}: Surroundings, load: () => T): T {
  const runtime = globalThis as {__TOVIX_RUNTIME_CONFIG__?: unknown}
  runtime.__TOVIX_RUNTIME_CONFIG__ = page
  let loaded: T
  jest.isolateModules(() => {
    jest.doMock('./buildSettings.generated', () => ({buildSettings: build}), {virtual: true})
    jest.doMock('../platform/device', () => ({isBrowser: url !== undefined}))
    jest.doMock('../platform/pageAddress', () => ({readPageAddress: () => (url ? new URL(url) : null)}))
    jest.doMock('../platform/appRecord', () => ({
      readAppExtra: () => '',
      readDevServerAddress: () => devServer,
    }))
    jest.spyOn(console, 'warn').mockImplementation(() => {})
    loaded = load()
  })
  delete runtime.__TOVIX_RUNTIME_CONFIG__
  return loaded!
}
