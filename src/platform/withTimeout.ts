/** Rejects when the work takes longer than that; the work itself goes on. */
export async function withTimeout<T>(work: Promise<T>, timeoutMs: number, message = 'aborted'): Promise<T> {
  let timer: ReturnType<typeof setTimeout> | undefined
  const late = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error(message)), timeoutMs)
  })
  try {
    return await Promise.race([work, late])
  } finally {
    clearTimeout(timer)
  }
}
