// npm run backend: the local backend alone.
import {checkNode, installPackages, run} from './prepare.mjs'

checkNode()
installPackages()
process.exit(await run('tsx/dist/cli.mjs', ['backend/main.ts']))
