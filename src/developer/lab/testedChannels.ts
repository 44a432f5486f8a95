import {compareSpanish} from '../../catalog/spanishOrder'
import type {Client} from '../api/companies'
import {type LabList, type LabState, readDecisionKey} from './labState'

/** One verdict, of whatever company. */
export type TestedChannelRow = {
  key: string
  companyKey: string
  companyName: string
  url: string
  name: string
  logo: string
  transport: string
  verdict: 'ok' | 'fail'
  testedAt: string
}

export function listTestedChannels(
  decisions: LabState['decisions'],
  companies: readonly Client[],
): TestedChannelRow[] {
  const names = new Map(companies.map(({clientKey, name}) => [clientKey, name]))
  const rows = Object.entries(decisions).flatMap(([key, decision]): TestedChannelRow[] => {
    const parts = readDecisionKey(key)
    if (!parts) return []
    const {name, logo, transport, verdict, testedAt} = decision
    return [
      {
        key,
        ...parts,
        companyName: names.get(parts.companyKey) || parts.companyKey,
        name: name || 'Canal sin nombre',
        logo: logo || '',
        transport: transport || 'auto',
        verdict: verdict === 'ok' ? 'ok' : 'fail',
        testedAt: testedAt || '',
      },
    ]
  })
  return rows.sort((first, second) => compareSpanish(first.name, second.name))
}

export const countWorking = (decisions: LabState['decisions']) =>
  Object.entries(decisions).filter(([key, {verdict}]) => verdict === 'ok' && readDecisionKey(key)).length

/** What a list can still take. */
export function offerChannels(
  rows: readonly TestedChannelRow[],
  {items}: Pick<LabList, 'items'>,
  filter: 'ok' | 'all',
  search: string,
): TestedChannelRow[] {
  const taken = new Set(items.map(({url}) => url.trim()))
  const text = search.trim().toLowerCase()
  return rows.filter(
    ({url, verdict, name, companyName}) =>
      !taken.has(url.trim()) &&
      (filter === 'all' || verdict === 'ok') &&
      (!text || [name, companyName, url].some(value => value.toLowerCase().includes(text))),
  )
}
