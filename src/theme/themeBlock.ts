import {pickLogoUrl} from './pickLogoUrl'
import {asNumber, clamp, cutText, isRecord, type JsonRecord, readJsonRecord} from './readValue'

/** One key of a theme block: how it is read from JSON that may hold anything, and what is written back. */
export type BlockField<Value> = {
  read: (value: unknown) => Value
  /** undefined leaves the key out of the JSON text. */
  write: (value: unknown) => unknown
}

type BlockFields = Record<string, BlockField<unknown>>

export type FormOf<Fields extends BlockFields> = {
  -readonly [Key in keyof Fields]: ReturnType<Fields[Key]['read']>
}

function sameBothWays<Value>(read: (value: unknown) => Value): BlockField<Value> {
  return {read, write: read}
}

export const onUnlessFalse = sameBothWays(value => value !== false)
export const offUnlessTrue = sameBothWays(value => value === true)
export const anyTruth = sameBothWays(Boolean)

export function text(limit: number, whenEmpty = ''): BlockField<string> {
  return {
    read: value => cutText(value, limit) || whenEmpty,
    write: value => cutText(value, limit) || null,
  }
}

export const color = text(32)

export const image: BlockField<string> = {
  read: pickLogoUrl,
  write: value => pickLogoUrl(value) || null,
}

export function numberWithin(min: number, max: number, otherwise: number): BlockField<number> {
  return sameBothWays(value => {
    const number = asNumber(value)
    return Number.isFinite(number) ? clamp(number, min, max) : otherwise
  })
}

/** A block's defaults are what reading an empty record gives. */
export function readBlock<Fields extends BlockFields>(fields: Fields, json?: unknown): FormOf<Fields> {
  const source = readJsonRecord(json) ?? {}
  return mapFields(fields, (field, key) => field.read(source[key])) as FormOf<Fields>
}

export function writeBlock(fields: BlockFields, form: unknown): JsonRecord {
  const source: JsonRecord = isRecord(form) ? form : readBlock(fields)
  return mapFields(fields, (field, key) => field.write(source[key]))
}

function mapFields(fields: BlockFields, pick: (field: BlockField<unknown>, key: string) => unknown) {
  return Object.fromEntries(Object.entries(fields).map(([key, field]) => [key, pick(field, key)]))
}
