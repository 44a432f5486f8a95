// Draws the logos, icons and module art from their vector sources: node scripts/renderArt.mjs
import {execFileSync} from 'node:child_process'
import {readFileSync} from 'node:fs'
import {createRequire} from 'node:module'
import {chromium} from '@playwright/test'
import {findChromium} from './findChromium.mjs'

const require = createRequire(import.meta.url)
const assets = new URL('../assets/', import.meta.url)
const fontFile = require.resolve('@fontsource-variable/outfit/files/outfit-latin-wght-normal.woff2')
const font = readFileSync(fontFile).toString('base64')

/** Source, picture, width and height in pixels. */
const pictures = [
  ['lumatrix-logo', 'logo_dravo.png', 960, 320],
  ['lumatrix-icon', 'favicon.png', 96, 96],
  ['lumatrix-icon', 'icon.png', 1024, 1024],
  ['pralumextv-logo', 'apps/pralumextv/logo.png', 960, 320],
  ['pralumextv-icon', 'apps/pralumextv/adaptive-icon.png', 1024, 1024],
  ['pralumextv-icon', 'apps/pralumextv/favicon.png', 96, 96],
  ['vantorotv-logo', 'apps/vantorotv/logo.png', 960, 320],
  ['vantorotv-icon', 'apps/vantorotv/adaptive-icon.png', 1024, 1024],
  ['vantorotv-icon', 'apps/vantorotv/favicon.png', 96, 96],
  ['lumatrix-logo', 'tv_banner.png', 640, 360],
  ['pralumextv-logo', 'apps/pralumextv/tv_banner.png', 640, 360],
  ['vantorotv-logo', 'apps/vantorotv/tv_banner.png', 640, 360],
  ['live-art', 'live_art.png', 960, 540],
  ['movie-art', 'movie_art.png', 960, 540],
  ['series-art', 'series_art.png', 960, 540],
]

const browser = await chromium.launch({executablePath: findChromium()})
const page = await browser.newPage()
for (const [source, picture, width, height] of pictures) {
  const svg = readFileSync(new URL(`source/${source}.svg`, assets), 'utf8')
  await page.setViewportSize({width, height})
  await page.setContent(`<style>
    @font-face {font-family: Outfit; font-weight: 100 900; src: url(data:font/woff2;base64,${font})}
    body {margin: 0} svg {display: block; width: 100vw; height: 100vh}
  </style>${svg}`)
  await page.evaluate(() => document.fonts.ready)
  if (picture.endsWith('tv_banner.png')) await page.evaluate(layOnBanner)
  await page.screenshot({path: new URL(picture, assets).pathname, omitBackground: true})
}
await browser.close()

/** A television's home shows no name under a banner, so the logo with its name fills it. */
function layOnBanner() {
  const logo = document.querySelector('svg')
  const {x, y, width, height} = logo.getBBox()
  logo.setAttribute('viewBox', [x, y, width, height].join(' '))
  logo.style.padding = '0 8%'
  logo.style.boxSizing = 'border-box'
  document.body.style.background = 'radial-gradient(circle at 50% 35%, #1c2436, #080b12 80%)'
}

try {
  execFileSync('pngquant', ['--version'])
} catch {
  console.log('pngquant is missing: the pictures are larger than they need to be.')
  process.exit()
}
for (const [, picture] of pictures) {
  execFileSync('pngquant', ['--force', '--ext', '.png', '--strip', '256', new URL(picture, assets).pathname])
}
