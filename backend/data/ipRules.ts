import {BlockList, isIP} from 'node:net'
import type {Company} from './company.types'

/** Whether an address matches an entry: an address or a network, IPv4 or IPv6. */
export function matchesIpEntry(ip: string, entry: string): boolean {
  const [network, bits] = entry.trim().split('/')
  const version = isIP(network)
  if (!version || !isIP(ip)) return false

  const family = version === 4 ? 'ipv4' : 'ipv6'
  const length = bits === undefined ? (version === 4 ? 32 : 128) : Number(bits)
  if (!Number.isInteger(length) || length < 0 || length > (version === 4 ? 32 : 128)) return false
  const list = new BlockList()
  list.addSubnet(network, length, family)
  return list.check(ip, isIP(ip) === 4 ? 'ipv4' : 'ipv6')
}

interface IpVerdict {
  allowed: boolean
  matchedRule: string | null
  reason: string | null
}

/** The lists count in mode "whitelist" only. */
export function judgeIp(company: Company, ip: string): IpVerdict {
  if (company.authMode !== 'whitelist') return {allowed: true, matchedRule: null, reason: null}
  const findIn = (type: string) =>
    company.authEntries.find(({listType, entry}) => listType === type && matchesIpEntry(ip, entry))?.entry
  const blocked = company.blacklistEnabled ? findIn('blacklist') : undefined
  const invited = company.whitelistEnabled ? findIn('whitelist') : undefined
  const allowed = !blocked && (!company.whitelistEnabled || Boolean(invited))
  return {
    allowed,
    matchedRule: blocked ?? invited ?? null,
    reason: allowed ? null : `Su dirección IP (${ip}) no está autorizada.`,
  }
}
