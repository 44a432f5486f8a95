const turns = new Map<unknown, Promise<unknown>>()

/** Changes of the same thing are sent one after the other, each once the one before it was answered. */
export function takeTurns<Answer>(thing: unknown, send: () => Promise<Answer>): Promise<Answer> {
  const answer = (turns.get(thing) ?? Promise.resolve()).then(send)
  const end = answer.catch(() => {})
  turns.set(thing, end)
  return answer
}
