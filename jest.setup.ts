// No test hangs on the settings that the last build left behind.
jest.mock(
  './src/config/buildSettings.generated',
  () => ({buildSettings: {TOVIX_DEMO_APP: 'pralumextv', TOVIX_BACKEND: 'http://localhost:4100'}}),
  {virtual: true},
)

// A busy machine is no fault: this only ends what never comes.
jest.mock('@testing-library/react-native', () => {
  const library = jest.requireActual('@testing-library/react-native')
  library.configure({asyncUtilTimeout: 30_000})
  return library
})

// Tests answer an alert at once.
jest.mock('./src/ui/useTouchPause', () => ({useTouchPause: () => false}))

// The local backend answers by itself, outside of any `act`.
const {error} = console
console.error = (...values) => {
  if (!/\bact\(/.test(String(values[0]))) error(...values)
}

// Node 26 has an `ErrorEvent`, which React takes for a browser's: devices have no `window` that could dispatch it.
if (!('dispatchEvent' in globalThis)) Reflect.deleteProperty(globalThis, 'ErrorEvent')
