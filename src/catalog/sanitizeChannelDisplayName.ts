/** Some lists write the name's placeholder in front of the name, or nothing but the placeholder. */
export function sanitizeChannelDisplayName(text: string | null | undefined): string {
  const name = text?.trim() ?? ''
  if (!name.startsWith('#')) return name
  const named = /^#name:\s*(\S.*)$/is.exec(name)
  if (named) return named[1].trim()
  return /^#(?:name|channel|title)$/i.test(name) ? '' : name
}
