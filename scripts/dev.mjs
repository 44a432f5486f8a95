// npm run dev: the web app with hot reload, and the local backend that restarts when its files change.
import {checkNode, installPackages, prepareSettings, run} from './prepare.mjs'

checkNode()
installPackages()
await prepareSettings()
const backend = run('tsx/dist/cli.mjs', ['watch', 'backend/main.ts'])
const app = run('expo/bin/cli', ['start', '--web', '--port', process.env.DEV_PORT || '8081'])
process.exit(await Promise.race([backend, app]))
