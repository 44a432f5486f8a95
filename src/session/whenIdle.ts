/** At the next idle moment, `timeoutMs` from now at the latest; at once where the platform tells no idle moments. */
export function whenIdle(task: () => void, timeoutMs: number): void {
  if (typeof globalThis.requestIdleCallback === 'function') requestIdleCallback(task, {timeout: timeoutMs})
  else task()
}
