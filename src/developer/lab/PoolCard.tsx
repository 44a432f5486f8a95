/*
 * Lists the probed channels a page at a time, with a text search and a filter by verdict, and lets
 * one be picked for the test bench. Rows, search, filter and paging all come from bench.pool, so
 * this card holds no state. Each row looks up its decision by stream address, and its button hands
 * the channel to the bench's select, after which the bench's current row is highlighted here.
 */
import {StyleSheet, Text, View} from 'react-native'
import {scrollToElement} from '../../platform/scrollToElement'
import {AppTextInput} from '../../ui/AppTextInput'
import {CustomButton} from '../../ui/CustomButton'
import {MovingRows} from '../../ui/console/MovingRows'
import {SectionCard} from '../../ui/SectionCard'
import type {HealthProbeResult} from '../api/operations'
import {developerTheme, styles} from '../developerTheme'
import {QuietButton} from '../lists/QuietButton'
import {Chip, TransportTag, VerdictBadge} from './labParts'
import type {VerdictFilter} from './labPool'
import type {LabChannelDecision} from './labState'
import type {TestBench} from './useTestBench'

/**
 * Joins the list's element to the scroll in turnTo; both must use the same id.
 */
const POOL_ID = 'tovix-lab-pool'

/**
 * The keys are handed to the pool's setFilter as they are, so they have to be values of
 * VerdictFilter; the labels are only for the eye.
 */
const filters: readonly {key: VerdictFilter; label: string}[] = [
  {key: 'all', label: '📋 TODOS'},
  {key: 'ok', label: '✅ PROBADOS OK'},
  {key: 'fail', label: '❌ FALLAN'},
  {key: 'untested', label: '⚪ SIN PROBAR'},
]

export function PoolCard({bench}: {bench: TestBench}) {
  const {readDecision, select} = bench
  // What remains in pool after taking these out is the search and filter with their setters, and
  // setPage.
  const {rows, count, page, pages, ...pool} = bench.pool
  // The pager stands below the rows, so after a turn the view goes back to the start of the list.
  // It checks no bounds itself: the buttons do, being off at the first and the last page, and with
  // a single page the pager isn't rendered.
  const turnTo = (next: number) => {
    pool.setPage(next)
    scrollToElement(POOL_ID)
  }
  return (
    <SectionCard title={`Paso 2: probar canales (${count})`}>
      <View style={own.content}>
        <AppTextInput
          value={pool.search}
          onChangeText={pool.setSearch}
          placeholder="Filtrar por nombre o grupo..."
          autoCapitalize="none"
          autoCorrect={false}
        />
        <View style={styles.toolbarRow}>
          {filters.map(({key, label}) => (
            <Chip
              key={key}
              label={label}
              active={key === pool.filter}
              tone="#475569"
              onPress={() => pool.setFilter(key)}
            />
          ))}
        </View>
        <View id={POOL_ID} role="list">
          <MovingRows>
            {rows.map((row, index) => (
              <PoolRow
                key={`${index} ${row.streamUrl}`}
                channel={row}
                decision={readDecision(row.streamUrl ?? '')}
                isTested={row === bench.row}
                onTest={() => select(row)}
              />
            ))}
          </MovingRows>
        </View>
        {pages > 1 && (
          <View style={own.pager}>
            <QuietButton title="ANTERIOR" isOff={page <= 1} onPress={() => turnTo(page - 1)} />
            <Text style={styles.statsTitle}>
              {page} / {pages}
            </Text>
            <QuietButton title="SIGUIENTE" isOff={page >= pages} onPress={() => turnTo(page + 1)} />
          </View>
        )}
      </View>
    </SectionCard>
  )
}

type PoolRowProps = {
  channel: HealthProbeResult
  /**
   * Absent when nothing has been decided for the address. Two rows with the same address show the
   * same decision, and their keys differ only by the index put in front.
   */
  decision?: LabChannelDecision
  /**
   * Found by comparing the row object itself with the bench's, not its address, so of two rows
   * with the same address only the picked one is highlighted.
   */
  isTested: boolean
  onTest: () => void
}

/**
 * The transport tag appears only if the decision holds a transport, while the verdict badge is
 * drawn for undecided channels as well.
 */
function PoolRow({channel, decision, isTested, onTest}: PoolRowProps) {
  const {name, streamType, probe} = channel
  // Missing facts are dropped before joining, so no stray dot is left: "live" and "h264" read
  // "live · H264", and a channel without a probe record reads just "live".
  const facts = [streamType, probe?.codec_video?.toUpperCase()].filter(Boolean)
  return (
    <View role="listitem" aria-label={name ?? ''} style={[own.row, isTested && own.tested]}>
      <View style={own.facts}>
        <Text numberOfLines={1} style={own.name}>
          {name}
        </Text>
        <View style={own.tags}>
          <VerdictBadge verdict={decision?.verdict} />
          {!!decision?.transport && <TransportTag transport={decision.transport} />}
          <Text style={own.small}>{facts.join(' · ')}</Text>
        </View>
      </View>
      <CustomButton title="PROBAR" accessibilityLabel={`PROBAR ${name}`} onPress={onTest} style={own.test} />
    </View>
  )
}

/**
 * The facts column takes the room the button leaves, and its minimum width of 0 lets a long name
 * be cut to one line. The tags wrap, so a row here may grow in height.
 */
const own = StyleSheet.create({
  content: {gap: 12},
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingVertical: 8,
    paddingHorizontal: 10,
    borderBottomWidth: 1,
    borderBottomColor: '#f1f5f9',
  },
  tested: {borderRadius: 8, backgroundColor: '#ccfbf1'},
  facts: {flex: 1, minWidth: 0, gap: 4},
  name: {color: developerTheme.text, fontSize: 14, fontWeight: '600'},
  tags: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 6},
  small: {color: developerTheme.textMuted, fontSize: 12},
  test: {minWidth: 84},
  pager: {flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 16},
})
