/**
 * Holds back reports so that a burst under one key costs one send. Scheduling replaces the waiting
 * entry and restarts its timer, flushing removes the entry and sends it, and a reset drops
 * whatever waits.
 */
type Pending = {send: () => unknown; timer: ReturnType<typeof setTimeout>}

const queue = new Map<string, Pending>()

/** Sends only the last report of each kind, after a quiet time. Failures are nobody's business. */
export function scheduleTelemetryMutation(key: string, send: () => unknown, delayMs = 5000): void {
  const queueKey = key || 'default'
  clearTimeout(queue.get(queueKey)?.timer)
  const timer = setTimeout(() => flushTelemetryMutation(queueKey), Math.max(250, delayMs || 0))
  queue.set(queueKey, {send, timer})
}

export function flushTelemetryMutation(key: string): void {
  const pending = queue.get(key || 'default')
  if (!pending) return
  clearTimeout(pending.timer)
  queue.delete(key || 'default')
  // Started inside a promise, so that a send that throws at once is caught too.
  Promise.resolve()
    .then(pending.send)
    .catch(() => {})
}

export function resetTelemetryMutationQueue(): void {
  for (const {timer} of queue.values()) clearTimeout(timer)
  queue.clear()
}
