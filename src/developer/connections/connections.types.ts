/** All that one viewer has open at one account of a provider. */
export type LiveSession = {
  /** The viewer's address, the provider's and the account, joined by "|". */
  sessionKey?: string
  requesterIp?: string
  targetOrigin?: string
  accountScope?: string
  count?: number
}

export type StreamRequest = {
  requestId?: string
  targetUrl?: string
  requesterIp?: string
  targetOrigin?: string
  accountScope?: string
  codecLabel?: string
  format?: string | null
  transcode?: string | null
  startedAt?: string
}

export type ConnectionsAnswer = {
  activeSessions?: {totalSessions?: number; sessions?: LiveSession[]}
  activeStreamRequests?: {totalRequests?: number; requests?: StreamRequest[]}
  activeTranscodes?: {activeTranscodesCount?: number; totalRequests?: number}
}
