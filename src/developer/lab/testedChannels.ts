/*
 * Turns the map of verdicts into table rows sorted by name, and narrows such rows by what a list
 * already holds or by a search text. The rows carry everything that the later steps need, so
 * offerChannels and searchChannels work on them alone and can be applied in either order.
 */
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
  /** All that a search looks into. */
  searched: string
}

/**
 * Entries whose key can't be read are left out. A company that isn't among the given ones shows
 * its key as its name, and a search finds it by that.
 */
export function listTestedChannels(
  decisions: LabState['decisions'],
  companies: readonly Client[],
): TestedChannelRow[] {
  const names = new Map(companies.map(({clientKey, name}) => [clientKey, name]))
  const rows = Object.entries(decisions).flatMap(([key, decision]): TestedChannelRow[] => {
    const parts = readDecisionKey(key)
    if (!parts) return []
    const {logo, transport, verdict, testedAt} = decision
    const name = decision.name || 'Canal sin nombre'
    const companyName = names.get(parts.companyKey) || parts.companyKey
    return [
      {
        key,
        ...parts,
        ...{companyName, name},
        logo: logo || '',
        transport: transport || 'auto',
        verdict: verdict === 'ok' ? 'ok' : 'fail',
        testedAt: testedAt || '',
        searched: `${name}\n${companyName}\n${parts.url}`.toLowerCase(),
      },
    ]
  })
  return rows.sort((first, second) => compareSpanish(first.name, second.name))
}

/**
 * Applies the same key check as listTestedChannels, so the count equals its number of 'ok' rows
 * without building or sorting them.
 */
export function countWorking(decisions: LabState['decisions']): number {
  let count = 0
  for (const key in decisions) if (decisions[key].verdict === 'ok' && readDecisionKey(key)) count++
  return count
}

/** What a list can still take. */
export function offerChannels(
  rows: readonly TestedChannelRow[],
  {items}: Pick<LabList, 'items'>,
  filter: 'ok' | 'all',
): TestedChannelRow[] {
  // Addresses are trimmed on both sides, or a stray space would offer a channel that the list
  // already has.
  const taken = new Set(items.map(({url}) => url.trim()))
  return rows.filter(({url, verdict}) => (filter === 'all' || verdict === 'ok') && !taken.has(url.trim()))
}

export function searchChannels(rows: readonly TestedChannelRow[], search: string): TestedChannelRow[] {
  // A blank search becomes '', which every text includes, so all rows stay.
  const text = search.trim().toLowerCase()
  return rows.filter(({searched}) => searched.includes(text))
}
