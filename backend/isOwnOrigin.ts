import {isIP} from 'node:net'

const loopback = /^(localhost|.+\.localhost|127\.0\.0\.1|\[::1\])$/

const hostOf = (address: string) => (URL.canParse(address) ? new URL(address).hostname : '')

/**
 * Any website that is open in a browser of this machine can send requests here. The host it asked counts only as an IP
 * address: a name of its own can be made to lead here.
 */
export function isOwnOrigin(origin: string, publicOrigin: string, askedHost = ''): boolean {
  const host = hostOf(origin)
  const asked = hostOf(`http://${askedHost}`)
  const isAskedAddress = host === asked && isIP(asked.replace(/^\[|\]$/g, '')) > 0
  return loopback.test(host) || host === hostOf(publicOrigin) || isAskedAddress
}
