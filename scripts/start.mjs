// npm start: the web app with the local backend.
import {
  checkNode,
  exportApp,
  giveUp,
  installPackages,
  prepareSettings,
  startLocalBackend,
} from './prepare.mjs'

checkNode()
installPackages()
// Before the build, so that nobody waits in vain when the port is taken or a setting is wrong.
const {origin} = await startLocalBackend()
await prepareSettings(origin)

console.log('Building the web app …')
if ((await exportApp('web', 'dist')) !== 0) giveUp('The web app could not be built: the lines above say why.')
console.log(`Open ${origin}/brumal. Ctrl+C ends it.`)
