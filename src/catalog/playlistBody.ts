import {looksLikeXspfPlaylist} from './xspfCatalog'

/** A body's words without its tags, short enough for a message. */
export function stripHtmlForError(text: string): string {
  return text
    .slice(0, 8000)
    .replace(/<[^>]*>/g, ' ')
    .replace(/\s+/g, ' ')
    .trim()
    .slice(0, 200)
}

export function looksLikeHtmlErrorPage(text: string): boolean {
  if (/#extm3u|#extinf/i.test(text.slice(0, 8192))) return false
  const start = text.search(/\S/)
  if (start < 0) return false
  const head = text.slice(start, start + 2048).toLowerCase()
  if (head.startsWith('<!doctype html') || head.startsWith('<html')) return true
  if (head.includes('powered by caprover')) return true
  return /<body[\s>]/.test(head) && /<\/html>/i.test(text.slice(0, 12000))
}

export function looksLikePlaylistBody(text: string): boolean {
  if (!/\S/.test(text) || looksLikeHtmlErrorPage(text)) return false
  return /#ext(?:inf|m3u)/i.test(text) || looksLikeXspfPlaylist(text)
}
