import {decodeOrKeep} from './decodeOrKeep'

/**
 * Hides users and passwords in every URL of a text, also in those that a proxy URL carries. Works on the text as
 * it stands, so what it doesn't hide stays as written.
 */
export const maskUrls = (text: string): string => maskInside(text, 0)

/** An absurd address may carry thousands of others, one in the other. */
const DEEPEST = 6

function maskInside(text: string, depth: number): string {
  return (
    text
      .replace(/([?&](?:url|ref|root)=)([^&#\s"'<>]+)/gi, (whole, name: string, value: string) => {
        if (depth === DEEPEST) return `${name}***`
        const inner = decodeOrKeep(value)
        const masked = maskInside(inner, depth + 1)
        return masked === inner ? whole : name + encodeURIComponent(masked)
      })
      .replace(/([a-z\d+]:\/\/)[^\s/?#"'<>]+@/gi, '$1***@')
      .replace(
        /([?&](?:password|pass|pwd|token|api_key|apikey|auth|secret|key|username|user)=)[^&#\s"'<>]*/gi,
        '$1***',
      )
      .replace(
        /([a-z\d+]:\/\/[^\s/?#]+\/(?:live|movie|series|timeshift|playlist)\/)[^\s/?#]+\/[^\s/?#]+/gi,
        '$1***/***',
      )
      // User, password and number, in whatever folder.
      .replace(
        /([a-z\d+]:\/\/[^\s/?#]+\/(?:[^\s/?#]+\/){0,3}?)[^\s/?#]+\/[^\s/?#]+(\/\d+)(?![\w%-])/gi,
        '$1***/***$2',
      )
  )
}
