const turns = new Map<string, Promise<unknown>>()

/** Changes of the same thing are sent one after the other, each once the one before it was answered. */
export function takeTurns<Answer>(thing: string, send: () => Promise<Answer>): Promise<Answer> {
  const answer = turns.get(thing)?.then(send) ?? send()
  const forget = () => {
    if (turns.get(thing) === end) turns.delete(thing)
  }
  const end = answer.then(forget, forget)
  turns.set(thing, end)
  return answer
}
