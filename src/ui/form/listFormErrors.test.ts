/*
 * Runs the checks over one small table of fields and compares the messages alone, in field order.
 */
import type {FormField} from './formField.types'
import {listFormErrors} from './listFormErrors'

type Values = {name: string; hasLimit: boolean; limit: string}

/**
 * `limit` counts only while `hasLimit` is true, which is why '12' is refused in one case and
 * passes in another.
 */
const fields: FormField<Values>[] = [
  {
    name: 'name',
    label: 'Nombre',
    isRequired: true,
    error: ({name}) => (name === 'root' ? 'Reservado.' : null),
  },
  {name: 'hasLimit', kind: 'switch', label: 'Con límite'},
  {name: 'limit', kind: 'number', label: 'Límite', min: 1, max: 9, isShown: ({hasLimit}) => hasLimit},
]

test.each([
  ['a blank required text', {name: '  '}, ['Este dato es obligatorio.']],
  ["a field's own rule", {name: 'root'}, ['Reservado.']],
  ['a number out of bounds', {hasLimit: true, limit: '12'}, ['Escriba un número de 1 a 9.']],
  ['a number that is none', {hasLimit: true, limit: '3 o 4'}, ['Escriba un número.']],
  ['an empty optional number', {hasLimit: true, limit: ''}, []],
  ['nothing that is hidden', {hasLimit: false, limit: '12'}, []],
])('refuses %s', (_, change, messages) => {
  // These base values pass by themselves, so a message can come only from what the case changes.
  const values = {name: 'Ana', hasLimit: false, limit: '3', ...change}
  expect(listFormErrors(fields, values).map(({message}) => message)).toEqual(messages)
})
