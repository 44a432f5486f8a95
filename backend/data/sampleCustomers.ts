import {pad} from '../source/entryMakers'
import type {Company, Customer} from './company.types'
import {makeCustomer, makeLogin} from './newCompany'

const firstNames =
  'Lucía|Mateo|Sofía|Diego|Valentina|Andrés|Camila|Javier|Elena|Tomás|Paula|Hugo|Marta'.split('|')
const lastNames = 'García|Rojas|Núñez|Pérez|Salas|Ibáñez|Torres|Vega|Muñoz|Castro|León'.split('|')

/** Customers without a TV login. Their ids are their own range, so that the list can wait until it is read. */
export function makeCustomers(
  company: Company,
  count: number,
  noteOf: (number: number) => string | null,
): Customer[] {
  return Array.from({length: count}, (_, index) => {
    const number = index + 1
    const first = firstNames[index % firstNames.length]
    const last = lastNames[Math.floor(index / firstNames.length) % lastNames.length]
    return makeCustomer(company.id * 1_000_000 + 500_000 + number, `${first} ${last} ${number}`, {
      email: `cliente${number}@example.com`,
      phone: `+34 600 ${pad(Math.floor(number / 1000), 3)} ${pad(number % 1000, 3)}`,
      documentNumber: String(10_000_000 + number * 37),
      plan: number % 3 ? 'Hogar' : 'Plus',
      status: number % 40 ? 'active' : 'inactive',
      note: noteOf(number),
    })
  })
}

/** Each signs in as `cliente1`, `cliente2` …; the last hundred have no TV login yet. */
export function makeCustomersWithLogins(company: Company, count: number) {
  const customers = makeCustomers(company, count, () => null)
  const logins = customers.slice(0, -100).map((customer, index) => {
    customer.username = `cliente${index + 1}`
    return makeLogin(company, customer.username, {
      nombreClienteUsuario: customer.fullName,
      password: 'demo1234',
      customerKey: customer.customerKey,
    })
  })
  return {customers, logins}
}
