export const APP_VERSION = {major: 4, minor: 0, patch: 1}

export function formatAppVersion(
  version: {major?: unknown; minor?: unknown; patch?: unknown} = APP_VERSION,
): string {
  const parts = [version.major, version.minor, version.patch]
  return `v${parts.map(part => Number(part) || 0).join('.')}`
}

export const APP_VERSION_LABEL = formatAppVersion()
