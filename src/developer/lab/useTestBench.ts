/*
 * Keeps the filter, search, page, play mode and chosen channel of the test bench, and derives the
 * visible rows from them on each render. Choosing a row or stepping to a neighbor both go through
 * select, which sets channel, mode and page together. A verdict then goes to giveVerdict with the
 * chosen mode, and its answer is told as a status.
 */
import {useDeferredValue, useState} from 'react'
import {scrollToElement} from '../../platform/scrollToElement'
import type {HealthProbeResult} from '../api/operations'
import {useCompanyState} from '../useCompanyState'
import {giveVerdict} from './giveVerdict'
import {
  countPoolPages,
  filterPool,
  findNeighbor,
  findPoolPage,
  findTested,
  makeDecisionReader,
  POOL_PAGE_SIZE,
  type TestedChannel,
  type VerdictFilter,
} from './labPool'
import type {LabState} from './labState'
import type {TellStatus} from './useLabStatus'

export const TEST_BENCH_ID = 'tovix-lab-test-bench'

const noChannel: TestedChannel = {channel: null, place: -1}

type TestBenchInput = {
  companyKey: string
  companyName: string
  pool: readonly HealthProbeResult[]
  state: LabState
  /** The way in which the test player showed a stream last. */
  played: {streamUrl: string; mode: string} | null
  tell: TellStatus
}

/** Walks a company's channels one by one; each gets a verdict. */
export function useTestBench(input: TestBenchInput) {
  const {companyKey, companyName, pool, state, played, tell} = input
  const [filter, setFilter] = useState<VerdictFilter>('all')
  const [search, setSearch] = useState('')
  const [page, setPage] = useState(1)
  const [mode, setMode] = useState('auto')
  const [tested, changeTested] = useCompanyState(companyKey, noChannel)
  const {channel} = tested

  const sought = useDeferredValue(search)
  const readDecision = makeDecisionReader(state, companyKey)
  const filtered = filterPool(pool, readDecision, filter, sought)
  // When the filter leaves nothing, stepping goes through the whole pool instead of stopping.
  const walked = filtered.length > 0 ? filtered : pool
  const row = channel && findTested(pool, tested)
  // It is -1 when no channel is chosen or when the filter hides the chosen one.
  const position = row ? walked.indexOf(row) : -1
  const pages = countPoolPages(filtered.length)
  // The pages may shrink under the chosen one: with page 4 chosen and 2 left, page 2 is shown.
  const shownPage = Math.min(page, pages)

  const select = (next: HealthProbeResult) => {
    // The place is kept beside the channel because an address may stand twice in the pool.
    changeTested({channel: next, place: pool.indexOf(next)})
    setMode(readDecision(next.streamUrl ?? '')?.transport || 'auto')
    const index = walked.indexOf(next)
    if (index >= 0) setPage(findPoolPage(index))
    scrollToElement(TEST_BENCH_ID)
  }

  const markVerdict = async (verdict: 'ok' | 'fail') => {
    if (!companyKey || !channel?.streamUrl) return
    const playedMode = played?.streamUrl === channel.streamUrl ? played.mode : ''
    // With 'auto' chosen, the mode that the player last used for this same address is saved; if it
    // played another stream, 'auto' stays.
    const transport = mode === 'auto' ? playedMode || 'auto' : mode
    const text = await giveVerdict({companyKey, channel, transport, verdict})
    // The company is the one of the moment of the press, so the message names the right one even
    // if another is chosen before the answer.
    tell(text, 5000, {key: companyKey, name: companyName || companyKey})
  }

  return {
    ...{channel, row, mode, setMode, position, readDecision, select, markVerdict},
    walkedCount: walked.length,
    goToNeighbor: (step: 1 | -1) => {
      const next = findNeighbor(walked, position, step)
      if (next) select(next)
    },
    pool: {
      ...{filter, search, pages, setPage},
      page: shownPage,
      count: filtered.length,
      rows: filtered.slice((shownPage - 1) * POOL_PAGE_SIZE, shownPage * POOL_PAGE_SIZE),
      setFilter: (next: VerdictFilter) => {
        setFilter(next)
        setPage(1)
      },
      setSearch: (text: string) => {
        setSearch(text)
        setPage(1)
      },
    },
  }
}

export type TestBench = ReturnType<typeof useTestBench>
