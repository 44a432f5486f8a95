// Draws the sample companies' logos from their vector sources: node backend/logos/render.mjs
import {readFileSync} from 'node:fs'
import {createRequire} from 'node:module'
import {chromium} from '@playwright/test'
import {findChromium} from '../../scripts/findChromium.mjs'

const require = createRequire(import.meta.url)
const fontFile = require.resolve('@fontsource-variable/outfit/files/outfit-latin-wght-normal.woff2')
/**
 * The font travels inside the page as base64, because markup given to `setContent` has no file
 * address from which a relative font path could resolve.
 */
const font = readFileSync(fontFile).toString('base64')

const browser = await chromium.launch({executablePath: findChromium()})
const page = await browser.newPage({viewport: {width: 720, height: 240}})
for (const name of ['brumal', 'nubera']) {
  await page.setContent(`<style>
    @font-face {font-family: Outfit; font-weight: 100 900; src: url(data:font/woff2;base64,${font})}
    body {margin: 0}
  </style>${readFileSync(new URL(`${name}.svg`, import.meta.url), 'utf8')}`)
  // A screenshot taken before the font is ready could show the text in a fallback font.
  await page.evaluate(() => document.fonts.ready)
  // Leaves the background transparent where the drawing doesn't cover it.
  await page.screenshot({path: new URL(`${name}.png`, import.meta.url).pathname, omitBackground: true})
}
await browser.close()
