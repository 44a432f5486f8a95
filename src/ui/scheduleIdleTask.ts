export type IdleTaskHandle = {cancel: () => void}

type IdleTaskOptions = {fallbackDelayMs?: number; timeout?: number}

/** Runs the task once, at the first idle moment or when the fallback timer fires. */
export function scheduleIdleTask(task?: () => void, options: IdleTaskOptions = {}): IdleTaskHandle {
  const fallbackDelayMs = readDelay(options.fallbackDelayMs ?? 250)
  const timeout = Math.max(fallbackDelayMs, readDelay(options.timeout ?? fallbackDelayMs))
  let isDone = false
  let idleRequest: number | undefined

  const finish = () => {
    isDone = true
    clearTimeout(timer)
    try {
      if (idleRequest !== undefined) cancelIdleCallback(idleRequest)
    } catch {}
  }
  const run = () => {
    if (isDone) return
    finish()
    try {
      task?.()
    } catch {}
  }

  const timer = setTimeout(run, Math.max(80, fallbackDelayMs))
  try {
    idleRequest = globalThis.requestIdleCallback?.(run, {timeout})
  } catch {}
  return {cancel: finish}
}

export function waitForIdleTask(fallbackDelayMs = 80): Promise<void> {
  return new Promise(resolve => {
    scheduleIdleTask(resolve, {fallbackDelayMs})
  })
}

/** For what may as well run at once where the platform tells no idle moments. */
export function whenIdle(task: () => void, timeoutMs: number): void {
  if (typeof globalThis.requestIdleCallback !== 'function') task()
  else scheduleIdleTask(task, {fallbackDelayMs: timeoutMs})
}

function readDelay(value: unknown) {
  return Math.max(0, Number(value) || 0)
}
