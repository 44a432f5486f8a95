/** Argument names with their GraphQL types, such as `{id: 'Int!'}`. */
export type ArgumentTypes = Readonly<Record<string, string>>

type ValueTypes = {String: string; Boolean: boolean; Int: number}

/** What arguments or columns of these types hold. Any may be missing or null. */
export type ValuesOf<Types extends Record<string, keyof ValueTypes>> = {
  -readonly [Name in keyof Types]?: ValueTypes[Types[Name]] | null
}

/** The document of one operation whose variables bear the names of its arguments. A plain value has no selection. */
export function writeDocument(kind: string, field: string, types: ArgumentTypes, selection = ''): string {
  const variables = Object.entries(types).map(([name, type]) => `$${name}: ${type}`)
  const values = Object.keys(types).map(name => `${name}: $${name}`)
  const fields = selection && ` {${selection}}`
  return `${kind} (${variables.join(', ')}) {${field}(${values.join(', ')})${fields}}`
}
