/*
 * Hands a REST request to a row of answerers, one after another, and returns the first reply. An
 * answerer gives undefined for what is not its own, which passes the request on; if nobody takes
 * it, the answer is a 404.
 */
import {json, neverAPage, notFound, type Reply} from '../reply'
import {answerSource} from '../source/sourcePaths'
import {answerCrmWizard} from './crmWizard'
import {answerDeveloperConsole} from './developerConsole'
import {answerMovieMetadata} from './movieMetadata'
import type {RestAnswer, RestRequest} from './rest.types'
import {answerStreamProxy} from './streamProxy'

/**
 * The third pattern needs something after the slash, so `/tv` alone is not a backend path but
 * `/tv/x` is. The last one takes numbered streams such as `/a/b/12` and `/a/b/12.ts`.
 */
const ownPaths = [
  /^\/(graphql|health|generate_204|playlist-fetch|stream|get\.php|xmltv\.php)$/,
  /^\/(stream|developer|api|sample|test|uploads|3|t\/p)\/./,
  /^\/(lists|tv|radio|clips|cine|art|live|movie|series)\/./,
  /^\/[^/]+\/[^/]+\/\d+(\.ts)?$/,
]

/** What is missing below these paths is a 404 and never the page. */
export const isBackendPath = (path: string) => ownPaths.some(pattern => pattern.test(path))

const answerReachability: RestAnswer = ({method, path}) => {
  if (method !== 'GET') return undefined
  if (path === '/health') return json({ok: true})
  return path === '/generate_204' ? {status: 204} : undefined
}

const answerUpload: RestAnswer = ({method, path, state}) => {
  if (method !== 'GET' || !path.startsWith('/uploads/')) return undefined
  const upload = state.uploads.get(path.slice('/uploads/'.length))
  const headers = {...neverAPage, 'Cache-Control': 'max-age=31536000'}
  // An unknown upload gives undefined, so the request goes on along the row.
  return upload && {type: upload.type, body: upload.bytes, headers}
}

const answerSampleSource: RestAnswer = ({method, url, headers, state}) =>
  method === 'GET' ? answerSource(url, state.origin, headers.range) : undefined

// Addresses of the metadata look like numbered streams, so the sample source comes last.
const answers: RestAnswer[] = [
  answerReachability,
  answerUpload,
  answerStreamProxy,
  answerDeveloperConsole,
  answerCrmWizard,
  answerMovieMetadata,
  answerSampleSource,
]

export async function answerRest(request: RestRequest): Promise<Reply> {
  for (const answer of answers) {
    // Some answerers return a promise and others a plain reply; `await` takes both.
    const reply = await answer(request)
    if (reply) return reply
  }
  return notFound()
}
