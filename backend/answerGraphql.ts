import {readFileSync} from 'node:fs'
import {join} from 'node:path'
import {
  buildSchema,
  type DocumentNode,
  execute,
  type GraphQLError,
  type GraphQLSchema,
  Kind,
  parse,
  validate,
} from 'graphql'
import {olderBackendFault} from './olderBackend'
import type {Call} from './operations/call'
import {operations} from './operations/operations'

interface GraphqlRequest {
  query: string
  variables: Record<string, unknown>
}

interface GraphqlDocument {
  document?: DocumentNode
  errors: readonly GraphQLError[]
  /** The operations it runs, such as getClientByKey and temaEmpresa. */
  names: string[]
  declared: Set<string>
}

let builtSchema: GraphQLSchema | undefined

function getSchema() {
  builtSchema ??= buildSchema(readFileSync(join(__dirname, 'schema.graphql'), 'utf8'))
  return builtSchema
}

const documents = new Map<string, GraphqlDocument>()

export function readDocument(query: string): GraphqlDocument {
  const known = documents.get(query)
  if (known) return known
  const read = checkDocument(query)
  if (documents.size > 500) documents.clear()
  documents.set(query, read)
  return read
}

function checkDocument(query: string): GraphqlDocument {
  try {
    const document = parse(query, {noLocation: true})
    const asked = document.definitions.filter(definition => definition.kind === Kind.OPERATION_DEFINITION)
    const names = asked.flatMap(({selectionSet}) =>
      selectionSet.selections.map(field => (field.kind === Kind.FIELD ? field.name.value : '')),
    )
    const variables = asked.flatMap(({variableDefinitions = []}) => variableDefinitions)
    const declared = new Set(variables.map(({variable}) => variable.name.value))
    return {document, errors: validate(getSchema(), document), names, declared}
  } catch (error) {
    return {errors: [error as GraphQLError], names: [], declared: new Set()}
  }
}

type AnswerError = {message: string; extensions?: Record<string, unknown>}

export const errorAnswer = (errors: readonly AnswerError[]) =>
  JSON.stringify({data: null, errors: errors.map(({message, extensions}) => ({message, extensions}))})

const homeReads = new Set(['companyRuntimeConfig', 'temaEmpresa', 'getClientByKey', 'getList'])
const keepsHome = new Set(['heartbeatTvScreenSession', 'reportWatchProgress'])
const largeAnswerLength = 2_000_000

/** `values` stand in for the answers of single operations. */
export async function answerGraphql(
  {query, variables}: GraphqlRequest,
  call: Call,
  values: Record<string, unknown> = {},
): Promise<string> {
  const {state} = call
  const olderFault = olderBackendFault(query, variables, state)
  if (olderFault) return errorAnswer([{message: olderFault}])
  const {document, errors, names, declared} = readDocument(query)
  if (!document || errors.length) return errorAnswer(errors)
  // The executor would drop them without a word, and a field forgotten in the document would count as saved.
  const undeclared = Object.keys(variables).filter(name => !declared.has(name))
  if (undeclared.length) {
    return errorAnswer([{message: `The document doesn't declare these variables: ${undeclared.join(', ')}`}])
  }

  const isHomeRead = names.every(name => homeReads.has(name) && !(name in values))
  // The programme guide moves on with the hour.
  const key = isHomeRead ? JSON.stringify([query, variables, Math.floor(Date.now() / 3_600_000)]) : ''
  const kept = state.largeAnswers.get(key)
  if (kept) return kept
  if (!names.every(name => keepsHome.has(name) || getSchema().getQueryType()?.getFields()[name])) {
    state.largeAnswers.clear()
  }

  const result = await execute({
    schema: getSchema(),
    document,
    rootValue: {...operations, ...values},
    contextValue: call,
    variableValues: variables,
  })
  if (!result.errors) {
    const answer = JSON.stringify({data: result.data})
    if (isHomeRead && answer.length > largeAnswerLength) state.largeAnswers.set(key, answer)
    return answer
  }
  return JSON.stringify({
    data: result.data ?? null,
    errors: result.errors.map(({message, extensions}) => ({message, extensions})),
  })
}
