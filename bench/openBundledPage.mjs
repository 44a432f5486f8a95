import {build} from 'esbuild'

/** Opens a page that holds nothing but one script of this project, on the backend's own origin. */
export async function openBundledPage(context, origin, entry, hash = '') {
  const files = await bundle(entry)
  const [script] = files.keys()
  const settings = JSON.stringify({TOVIX_BACKEND: origin})
  const html = `<!doctype html><meta charset="utf-8"><body><div id="root"></div>
<script>__TOVIX_RUNTIME_CONFIG__ = ${settings}</script><script type="module" src="${script}"></script>`

  const page = await context.newPage()
  await page.route(`${origin}/bundled/**`, route => {
    const name = new URL(route.request().url()).pathname.split('/').at(-1)
    if (!name) return route.fulfill({contentType: 'text/html', body: html})
    return route.fulfill({contentType: 'text/javascript; charset=utf-8', body: files.get(name)})
  })
  await page.goto(`${origin}/bundled/${hash}`)
  return page
}

/** The files by name, the entry's own first. */
async function bundle(entry) {
  const {outputFiles} = await build({
    entryPoints: [entry],
    outdir: 'bundled',
    bundle: true,
    splitting: true,
    format: 'esm',
    minify: true,
    write: false,
    jsx: 'automatic',
    alias: {
      'react-native': 'react-native-web',
      // The icon font imports it for servers that draw pages.
      'node:async_hooks': 'data:text/javascript,export class AsyncLocalStorage {}',
    },
    resolveExtensions: ['.web.tsx', '.web.ts', '.web.js', '.tsx', '.ts', '.jsx', '.js', '.json'],
    define: {
      'process.env.NODE_ENV': '"production"',
      'process.env': '{}',
      __DEV__: 'false',
      global: 'globalThis',
    },
    loader: {'.png': 'dataurl', '.ttf': 'dataurl', '.js': 'jsx'},
    logLevel: 'warning',
  })
  return new Map(outputFiles.map(file => [file.path.split(/[\\/]/).at(-1), file.text]))
}
