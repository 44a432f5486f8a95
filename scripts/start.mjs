// npm start: the web app with the local backend.
import {createServer} from 'node:net'
import {checkNode, exportApp, giveUp, installPackages, prepareSettings, root, run} from './prepare.mjs'

checkNode()
const port = Number(process.env.PORT || 4100)
if (!(port > 0 && port < 65_536)) giveUp(`PORT must be a number from 1 to 65535, not "${process.env.PORT}".`)
await refuseTakenPort()
installPackages()
await prepareSettings()

console.log('Building the web app …')
if ((await exportApp('web', 'dist')) !== 0) giveUp('The web app could not be built: the lines above say why.')

const backend = run('tsx/dist/cli.mjs', [`${root}backend/main.ts`], {silent: true})
await waitUntilUp()
const open = process.env.PUBLIC_ORIGIN || `http://localhost:${port}`
console.log(
  `Open ${open} (Brumal TV, no login) or ${open}/nubera (sign in as ana, password demo1234). Ctrl+C ends it.`,
)
process.exit(await backend)

async function waitUntilUp() {
  let hasEnded = false
  void backend.then(() => (hasEnded = true))
  const host = process.env.HOST && process.env.HOST !== '0.0.0.0' ? process.env.HOST : '127.0.0.1'
  const address = `http://${host}:${port}/health`
  while (
    !(await fetch(address).then(
      answer => answer.ok,
      () => false,
    ))
  ) {
    // Its own message on the error output says why.
    if (hasEnded) process.exit(1)
    await new Promise(resolve => setTimeout(resolve, 100))
  }
}

/** Asked before the build, so that nobody waits for it in vain. */
function refuseTakenPort() {
  return new Promise(resolve => {
    const probe = createServer()
    probe.once('error', error => {
      if (error.code !== 'EADDRINUSE') giveUp(`Port ${port} can't be used: ${error.message}`)
      giveUp(
        `Port ${port} is in use: end the other program or choose another port, such as PORT=4110 npm start.`,
      )
    })
    probe.listen(port, process.env.HOST || '127.0.0.1', () => probe.close(resolve))
  })
}
