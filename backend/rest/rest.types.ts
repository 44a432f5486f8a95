import type {IncomingHttpHeaders} from 'node:http'
import type {State} from '../data/state'
import type {Reply} from '../reply'

export interface RestRequest {
  /** `GET` for `HEAD` too. */
  method: string
  isHead: boolean
  url: URL
  path: string
  headers: IncomingHttpHeaders
  /** The JSON object that the request's body holds. */
  body: Record<string, unknown>
  ip: string
  state: State
}

/** Answers undefined when the path is none of its own. */
export type RestAnswer = (request: RestRequest) => Reply | undefined | Promise<Reply | undefined>
