// npm run dev: the web app with hot reload, and the local backend that restarts when its files change.
import {checkNode, giveUp, installPackages, prepareSettings, run, startLocalBackend} from './prepare.mjs'

checkNode()
installPackages()
// Where this ends with a message, the watcher below would go on waiting.
const {origin, close} = await startLocalBackend()
await close()
await prepareSettings(origin)
// The schema is read, not imported: by itself it would change nothing before the next start.
const backend = run('tsx/dist/cli.mjs', ['watch', '--include', 'backend/schema.graphql', 'backend/main.ts'])
// Without "--web": that opens a browser, and ends where there is none to open.
const app = run('expo/bin/cli', ['start', '--localhost', '--port', process.env.DEV_PORT || '8081'])
if (await Promise.race([backend, app])) {
  giveUp('The lines above say why it ended. DEV_PORT sets another port for the app, PORT for the backend.')
}
process.exit()
