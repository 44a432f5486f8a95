// npm run bench: measures against peers. With names, only those: npm run bench zap
import {checkNode, installPackages, prepareSettings, run} from './prepare.mjs'

const benchmarks = {
  start: 'bench/start.mjs',
  zap: 'bench/zap.mjs',
  catalog: 'bench/catalog.ts',
  decoding: 'bench/decoding.mjs',
  rails: 'bench/rails.mjs',
  live: 'bench/live.mjs',
  titles: 'bench/titles.mjs',
  customers: 'bench/customers.mjs',
  console: 'bench/console.mjs',
}

checkNode()
installPackages()
await prepareSettings()
const asked = process.argv.slice(2)
let failures = 0
for (const [name, file] of Object.entries(benchmarks)) {
  if (asked.length > 0 && !asked.includes(name)) continue
  if ((await run('tsx/dist/cli.mjs', [file])) !== 0) failures++
}
process.exit(failures > 0 ? 1 : 0)
