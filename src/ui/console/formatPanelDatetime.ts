export function formatPanelDatetime(value: unknown): string {
  if (!value) return '—'
  const moment = new Date(value as string)
  return Number.isNaN(moment.getTime()) ? String(value) : moment.toLocaleString()
}
