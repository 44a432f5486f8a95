import {foldWord} from './foldText'
import {normalizeApiBase} from './normalizeApiBase'

const loopbackHosts = ['localhost', '127.0.0.1', '[::1]', '0.0.0.0']

export function isIpv4Address(hostname: string): boolean {
  return /^\d{1,3}(\.\d{1,3}){3}$/.test(hostname)
}

export function isLoopbackHostname(hostname: unknown): boolean {
  return loopbackHosts.includes(foldWord(hostname))
}

/** This machine or its network: a page there has no public backend behind its own origin. */
export function isLocalhostHostname(hostname: unknown): boolean {
  const host = foldWord(hostname)
  return isLoopbackHostname(host) || host.endsWith('.local') || isPrivateIpv4Address(host)
}

export function isLocalhostApiUrl(url: unknown): boolean {
  const host = readHostname(url)
  return host === null ? mentions(url, ['localhost', '127.0.0.1']) : isLocalhostHostname(host)
}

export function isLoopbackApiUrl(url: unknown): boolean {
  const host = readHostname(url)
  return host === null ? mentions(url, ['localhost', '127.0.0.1']) : isLoopbackHostname(host)
}

/** Narrower than `isLocalhostApiUrl`: "0.0.0.0" and names ending in ".local" count as public here. */
export function isPrivateOrLocalApiBase(base: unknown): boolean {
  const host = readHostname(normalizeApiBase(base))
  if (host === null) return mentions(base, ['localhost', '127.0.0.1', '192.168.'])
  return (isLoopbackHostname(host) && host !== '0.0.0.0') || isPrivateIpv4Address(host)
}

function isPrivateIpv4Address(host: string) {
  if (!isIpv4Address(host)) return false
  const [first, second] = host.split('.').map(Number)
  return first === 10 || (first === 192 && second === 168) || (first === 172 && second >= 16 && second <= 31)
}

function readHostname(url: unknown) {
  try {
    return new URL(String(url ?? '').trim()).hostname
  } catch {
    return null
  }
}

function mentions(text: unknown, parts: string[]) {
  return parts.some(part => foldWord(text).includes(part))
}
