import {spawn} from 'node:child_process'
import {exportApp, root} from '../scripts/prepare.mjs'

/** The folder of the web app as people get it: the one that `WEB_FOLDER` names, or a fresh build. */
export async function findWebApp() {
  if (process.env.WEB_FOLDER) return process.env.WEB_FOLDER
  if ((await exportApp('web', 'dist')) !== 0) process.exit(1)
  return `${root}dist`
}

/** A local backend for this measurement alone. It takes a free port and says which. */
export async function startBackend(webFolder = '') {
  const backend = spawn(
    process.execPath,
    [`${root}node_modules/tsx/dist/cli.mjs`, `${root}backend/main.ts`],
    {
      env: {...process.env, PORT: '0', ...(webFolder && {WEB_FOLDER: webFolder})},
      stdio: ['ignore', 'pipe', 'inherit'],
    },
  )
  for await (const line of backend.stdout) {
    const [origin] = /http:\/\/\S+/.exec(line) ?? []
    if (origin) return {origin, stop: () => backend.kill()}
  }
  throw new Error('The backend ended at once: its message stands above.')
}

export function median(values) {
  return [...values].sort((a, b) => a - b)[values.length >> 1]
}

/** How evenly a page draws while `work` goes on. */
export async function countFrames(page, work) {
  await page.evaluate(() => {
    const times = []
    window.frameTimes = times
    const note = time => {
      times.push(time)
      if (window.frameTimes === times) requestAnimationFrame(note)
    }
    requestAnimationFrame(note)
  })
  await work()
  const times = await page.evaluate(() => window.frameTimes)
  const longestMs = Math.max(...times.slice(1).map((time, at) => time - times[at]))
  return {fps: ((times.length - 1) * 1000) / (times.at(-1) - times[0]), longestMs}
}

/** The other measurements still run. */
export function fail(line) {
  console.error(`  ${line}`)
  process.exitCode = 1
}
