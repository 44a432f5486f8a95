/** The fields that were changed since `before`. Only they are sent: others may have changed the rest meanwhile. */
export function pickChanges<Form extends object>(before: Partial<Form>, now: Form): Partial<Form> {
  const changed = Object.entries(now).filter(([name, value]) => value !== before[name as keyof Form])
  return Object.fromEntries(changed) as Partial<Form>
}
