import {readFile} from 'node:fs/promises'
import {extname, join, normalize} from 'node:path'
import {fileReply, type Reply, text} from './reply'

const types: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.gif': 'image/gif',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.map': 'application/json; charset=utf-8',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.ttf': 'font/ttf',
  '.txt': 'text/plain; charset=utf-8',
  '.wasm': 'application/wasm',
  '.webmanifest': 'application/manifest+json',
  '.woff': 'font/woff',
  '.woff2': 'font/woff2',
}

async function readWebFile(folder: string, path: string): Promise<Buffer | undefined> {
  return readFile(join(folder, normalize(path))).catch(() => undefined)
}

/** A file of the web build, or undefined when it has none at that path. */
export async function answerWebFile(
  folder: string,
  path: string,
  range?: string,
): Promise<Reply | undefined> {
  if (path.endsWith('/') || path === '/index.html' || path.includes('\0')) return undefined
  const bytes = await readWebFile(folder, path)
  if (!bytes) return undefined
  // The bundler writes a hash into the names below these folders.
  const lasting = /^\/(_expo|assets)\//.test(path)
  return fileReply(bytes, types[extname(path)] ?? 'application/octet-stream', range, {
    'Cache-Control': lasting ? 'max-age=31536000, immutable' : 'no-cache',
  })
}

/** The page. `config` reaches it before its first script. */
export async function answerPage(folder: string, config?: Record<string, string>): Promise<Reply> {
  const page = (await readWebFile(folder, 'index.html'))?.toString()
  if (!page) return text(`The web app isn't built yet: no index.html in ${folder}.`, 503)
  const send = (html: string): Reply => ({
    ...text(html, 200, 'text/html'),
    // With "no-store" a browser wouldn't bring the page back as it was left.
    headers: {'Cache-Control': 'no-cache'},
  })
  if (!config) return send(page)

  const value = JSON.stringify(config).replaceAll('<', '\\u003c')
  const script = `<script>window.__TOVIX_RUNTIME_CONFIG__ = ${value}</script>`
  const at = page.search(/<script|<\/head>|<\/body>|$/)
  return send(page.slice(0, at) + script + page.slice(at))
}
