// No test hangs on the settings that the last build left behind.
jest.mock(
  './src/config/buildSettings.generated',
  () => ({buildSettings: {TOVIX_DEMO_APP: 'pralumextv', TOVIX_BACKEND: 'http://localhost:4100'}}),
  {virtual: true},
)
