/** An IPv4 or IPv6 address, or a network of them. */
export function isValidIpOrCidr(text: string): boolean {
  const [address, prefix, ...rest] = text.trim().split('/')
  if (rest.length > 0) return false
  const isIpv4 = !address.includes(':')
  const isAddress = isIpv4 ? isIpv4Address(address) : isIpv6Address(address)
  const isPrefix = prefix === undefined || (/^\d{1,3}$/.test(prefix) && Number(prefix) <= (isIpv4 ? 32 : 128))
  return isAddress && isPrefix
}

function isIpv4Address(address: string) {
  const groups = address.split('.')
  return groups.length === 4 && groups.every(group => /^\d{1,3}$/.test(group) && Number(group) <= 255)
}

function isIpv6Address(address: string) {
  const pieces = address.split('::')
  // An empty side of "::" adds no group, so "::1" counts one and "::" none; a stray colon as in
  // ":1:2" leaves an empty group that the pattern refuses.
  const groups = pieces.flatMap(piece => (piece ? piece.split(':') : []))
  if (!groups.every(group => /^[\da-f]{1,4}$/i.test(group))) return false
  // "::" stands for at least one group of zeros.
  return pieces.length === 1 ? groups.length === 8 : pieces.length === 2 && groups.length <= 7
}
