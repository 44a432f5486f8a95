/*
 * Turns a table of fields and the current values into Spanish error messages. Hidden fields are
 * dropped first; then a field's own rule goes before the required check, and that before the
 * number bounds, so a field gives at most one message.
 */
import type {FormField} from './formField.types'

export type FormError = {name: string; label: string; message: string}

/** Ask it before a save: what the shown fields of a table refuse, in their order. */
export function listFormErrors<Values extends object>(
  fields: readonly FormField<Values>[],
  values: Values,
): FormError[] {
  return fields
    .filter(field => field.isShown?.(values) ?? true)
    .map(field => ({name: field.name, label: field.label, message: getFieldError(field, values)}))
    .filter(error => error.message)
}

export function getFieldError<Values extends object>(field: FormField<Values>, values: Values): string {
  const own = field.error?.(values)
  if (own) return own
  // 0 and false become '0' and 'false' and count as filled; null, undefined and blanks count as
  // missing.
  const text = String(values[field.name] ?? '').trim()
  if (!text) return field.isRequired ? 'Este dato es obligatorio.' : ''
  return field.kind === 'number' ? checkNumber(text, field) : ''
}

function checkNumber(text: string, {min = -Infinity, max = Infinity}: {min?: number; max?: number}) {
  // Number() wants the whole text to be a number: '3 o 4' gives NaN, where parseFloat would have
  // accepted the 3.
  const number = Number(text)
  if (Number.isNaN(number)) return 'Escriba un número.'
  if (number >= min && number <= max) return ''
  // A message names only the bounds that are set: min 1 alone gives "desde 1", max 9 alone "hasta
  // 9", both "de 1 a 9".
  if (max === Infinity) return `Escriba un número desde ${min}.`
  return min === -Infinity ? `Escriba un número hasta ${max}.` : `Escriba un número de ${min} a ${max}.`
}
