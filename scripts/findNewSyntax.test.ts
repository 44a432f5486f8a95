import {spawnSync} from 'node:child_process'
import {mkdtempSync, rmSync, writeFileSync} from 'node:fs'
import {tmpdir} from 'node:os'
import {join} from 'node:path'

test.each([
  ['a page', 'index.html', '<p>\n</p><script>let a</script>\n<script>\n  a?.b</script>', '(4:4)'],
  ['a bundle', 'index.js', 'let a\na ??= 1', '(2:3)'],
  [
    'what televisions of 2020 read',
    'index.html',
    '<script src="a?.b"></script><script>try {} catch {}</script>',
    '',
  ],
])('%s', (_, name, text, place) => {
  const folder = mkdtempSync(join(tmpdir(), 'syntax-'))
  writeFileSync(join(folder, name), text)
  const code = `import('./scripts/findNewSyntax.mjs').then(async ({findNewSyntax}) =>
    process.exit(await findNewSyntax(${JSON.stringify(folder)})))`
  const {status, stderr} = spawnSync('node', ['-e', code], {encoding: 'utf8'})
  rmSync(folder, {recursive: true})
  expect(status).toBe(place ? 1 : 0)
  expect(stderr).toContain(place && `${name}: televisions of 2020 can't read this.`)
  expect(stderr).toContain(place)
})
