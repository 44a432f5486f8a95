/*
 * Holds the column lists against the GraphQL schema, names and types alike, for saving and for
 * reading.
 */
import {readFileSync} from 'node:fs'
import {buildSchema, type GraphQLObjectType} from 'graphql'
import {channelsPanelColumns, lookColumns} from './lookColumns'

const schema = buildSchema(readFileSync('backend/schema.graphql', 'utf8'))
/**
 * The printed type includes a non-null mark, so `Int!` would not match `Int`. Columns that only
 * the schema has are ignored by `toMatchObject`.
 */
const listTypes = (parts: readonly {name: string; type: unknown}[]) =>
  Object.fromEntries(parts.map(({name, type}) => [name, String(type)]))

test('the backend saves and tells every column of the look', () => {
  const save = schema.getMutationType()!.getFields().guardarTemaEmpresa
  expect(listTypes(save.args)).toMatchObject(lookColumns)
  const look = schema.getType('TemaEmpresa') as GraphQLObjectType
  expect(listTypes(Object.values(look.getFields()))).toMatchObject({...lookColumns, ...channelsPanelColumns})
})
