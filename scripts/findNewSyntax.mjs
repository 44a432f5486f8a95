import {readdirSync, readFileSync} from 'node:fs'
import {join} from 'node:path'

/** What the browsers of 2020's televisions read: a single newer sign leaves them with a black page. */
const ecmaVersion = 2019

/** Answers an exit code: 0 where such a television can read each script of the folder, those in its pages too. */
export async function findNewSyntax(folder) {
  // The packages may have been installed only after this file was read.
  const {parse} = await import('acorn')
  const files = readdirSync(folder, {recursive: true}).filter(name => /\.(js|html)$/.test(name))
  let unreadable = 0
  for (const name of files) {
    const text = readFileSync(join(folder, name), 'utf8')
    for (const script of name.endsWith('.js') ? [text] : cutOutScripts(text)) {
      try {
        parse(script, {ecmaVersion})
      } catch ({message}) {
        unreadable++
        console.error(`${name}: televisions of 2020 can't read this. ${message}`)
      }
    }
  }
  return files.length > 0 && unreadable === 0 ? 0 : 1
}

/** Each stands where it stood in its page, so that an error's place is the page's. */
const cutOutScripts = page =>
  [...page.matchAll(/(<script>)(.*?)<\/script>/gs)].map(
    ({index, 1: tag, 2: script}) => page.slice(0, index + tag.length).replace(/./g, ' ') + script,
  )
