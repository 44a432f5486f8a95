import {defineConfig} from '@playwright/test'
import {findChromium} from './scripts/findChromium.mjs'

export default defineConfig({
  testDir: 'e2e',
  testMatch: '*.spec.ts',
  fullyParallel: true,
  workers: process.env.E2E_WORKERS ? Number(process.env.E2E_WORKERS) : 4,
  // A busy machine is no fault: these only end what hangs.
  timeout: 300_000,
  expect: {timeout: 60_000},
  forbidOnly: Boolean(process.env.CI),
  // Only a net: `npm test` names each that needed it.
  retries: 1,
  outputDir: 'test-results',
  use: {
    headless: true,
    viewport: {width: 1280, height: 720},
    locale: 'es-MX',
    trace: 'retain-on-failure',
    launchOptions: {
      executablePath: findChromium(),
      args: ['--disable-background-networking', '--disable-component-update', '--disable-quic'],
    },
  },
  // The build's movie-metadata and connectivity addresses: they hold no state, so one serves the pages of all workers.
  webServer: {
    command: 'node node_modules/tsx/dist/cli.mjs backend/main.ts',
    url: 'http://localhost:4100/health',
    reuseExistingServer: true,
    timeout: 300_000,
  },
})
