/*
 * Formats the watchdog's runs and company results as single lines of Spanish text, with parts
 * joined by a middle dot. Missing counts read as 0, and the part about degraded channels appears
 * only when there are some.
 */
import type {WatchdogCompanyResult, WatchdogRun} from '../api/operations'

const shortTime = new Intl.DateTimeFormat('es-VE', {
  day: '2-digit',
  month: '2-digit',
  hour: '2-digit',
  minute: '2-digit',
})

/**
 * An unreadable date makes format throw a RangeError, and the value is then shown as it came. An
 * empty one gives a dash.
 */
export function fmtDate(value?: string | null): string {
  if (!value) return '—'
  try {
    return shortTime.format(new Date(value))
  } catch {
    return String(value)
  }
}

export function describeRunStart({startedAt, triggeredBy, durationMs}: WatchdogRun): string {
  const starter = triggeredBy === 'manual' ? 'MANUAL' : 'AUTO'
  // Milliseconds become seconds with one decimal: 12340 gives "12.3s", and a missing duration
  // "0.0s".
  return `${fmtDate(startedAt)} · ${starter} · ${((durationMs ?? 0) / 1000).toFixed(1)}s`
}

export function describeRunOutcome(run: WatchdogRun): string {
  if (run.error) return `ERROR: ${run.error}`
  const {checked, ok, downNew, recovered, degraded} = run.totals ?? {}
  return [
    `[${run.scopeLabel || 'lives'}] ${run.companiesChecked ?? 0}/${run.companiesRegistered ?? 0} empresas`,
    `${checked ?? 0} sondeados`,
    `✅ ${ok ?? 0}`,
    `📥 ${downNew ?? 0} retirados`,
    `📤 ${recovered ?? 0} recuperados`,
    ...(degraded ? [`⚠ ${degraded} degradados`] : []),
  ].join(' · ')
}

export function describeCompany(company: WatchdogCompanyResult): string {
  const {name, checked, catalogTotal, catalogUnfiltered, ok, downNew, recovered, degraded} = company
  // The unfiltered total is added only when it is larger: 80 of 120 gives "(de 120 ítems)".
  const hasMore = (catalogUnfiltered ?? 0) > (catalogTotal ?? 0)
  return [
    `${name || company.companyKey} — ${checked ?? 0}/${catalogTotal ?? 0} probados${hasMore ? ` (de ${catalogUnfiltered} ítems)` : ''}`,
    `✅ ${ok ?? 0}`,
    `📥 ${downNew ?? 0}`,
    `📤 ${recovered ?? 0}`,
    ...(degraded ? [`⚠ ${degraded}`] : []),
  ].join(' · ')
}
