import {spawnSync} from 'node:child_process'

test.each([
  ['vantoro', 'production', 'Unknown edition "vantoro". There are: lumatrix, pralumextv, vantorotv.\n'],
  ['vantorotv', 'beta', 'Unknown profile "beta" of vantorotv. There are: preview, production, local.\n'],
])('a build of %s with %s ends with one line', (edition, profile, line) => {
  const build = spawnSync('node', ['scripts/buildSettings.mjs', edition, profile], {encoding: 'utf8'})
  expect([build.status, build.stderr]).toEqual([1, line])
})
