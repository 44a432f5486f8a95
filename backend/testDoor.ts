/*
 * Keeps rules and received calls in memory, so that a test can steer the backend over HTTP. The
 * /test/ routes add or clear rules and list calls through `answer`, while the backend hands its
 * GraphQL and REST calls to `receive` and itself carries out the rule that comes back. A reset
 * empties both lists and runs the given callback.
 */
import {json, notFound, type Reply, text} from './reply'

export interface DoorRule {
  /** An operation, the beginning of a path, or `*`. */
  on: string
  /** 0 until dropped. */
  times?: number
  delayMs?: number
  error?: string
  value?: unknown
  reply?: {status?: number; type?: string; body?: string}
  drop?: boolean
}

interface DoorCall {
  at: string
  /** The operations of a document, or the path. */
  on: string
  method: string
  path: string
  variables?: unknown
  query?: string
  body?: string
  authorization: string | null
}

const members = ['on', 'times', 'delayMs', 'error', 'value', 'reply', 'drop']
const keptCalls = 5000

const namesOf = (call: Pick<DoorCall, 'on'>) => call.on.split(' ')

/**
 * "/developer" matches by prefix, so also /developer/connections?x=1. A name has to equal a whole
 * operation: "user" does not match a call of "users".
 */
function matches(on: string, call: Pick<DoorCall, 'on' | 'path'>) {
  return on === '*' || (on.startsWith('/') ? call.path.startsWith(on) : namesOf(call).includes(on))
}

function faultOf(rule: unknown): string | undefined {
  if (typeof rule !== 'object' || !rule || !('on' in rule) || typeof rule.on !== 'string' || !rule.on) {
    return 'A rule needs "on": an operation, the beginning of a path, or "*".'
  }
  const unknown = Object.keys(rule).find(member => !members.includes(member))
  return unknown && `A rule has no member "${unknown}", only ${members.join(', ')}.`
}

/** Lets tests see the calls that came and decide over coming ones. */
export function createTestDoor(resetData: () => void) {
  let rules: {rule: DoorRule; left: number}[] = []
  let calls: DoorCall[] = []

  return {
    /** Keeps the call and uses up the first rule that speaks of it. */
    receive(call: DoorCall): DoorRule | undefined {
      calls.push(call)
      if (calls.length > keptCalls) calls.shift()
      const found = rules.find(({rule}) => matches(rule.on, call))
      if (found && --found.left === 0) rules = rules.filter(waiting => waiting !== found)
      return found?.rule
    },

    answer(method: string, url: URL, body: string): Reply {
      const request = `${method} ${url.pathname}`
      if (request === 'GET /test/calls') {
        const on = url.searchParams.get('on')
        return json(on ? calls.filter(call => matches(on, call)) : calls)
      }
      if (request === 'DELETE /test/next') {
        rules = []
        return json({ok: true})
      }
      if (request === 'POST /test/reset') {
        rules = []
        calls = []
        resetData()
        return json({ok: true})
      }
      if (request !== 'POST /test/next') return notFound()

      // One rule and an array of rules are both accepted. Unreadable JSON becomes [undefined],
      // which fails the check. All are checked before the first is added, so a bad one leaves the
      // list as it was.
      const added = [readJson(body)].flat()
      const fault = added.map(faultOf).find(Boolean)
      if (fault) return text(fault, 400)
      for (const rule of added as DoorRule[]) {
        const times = rule.times ?? 1
        // A missing `times` means once. 0 becomes Infinity, which the countdown in `receive` never
        // brings to 0.
        rules.push({rule, left: times || Number.POSITIVE_INFINITY})
      }
      return json({ok: true})
    },
  }
}

export function readJson(body: string): unknown {
  try {
    return JSON.parse(body)
  } catch {
    return undefined
  }
}
