/*
 * Draws one run of the watchdog as a heading that can be pressed and, when unfolded, a block per
 * company with the channels that were retired or came back. Whether it is open is decided by the
 * parent, which also handles the press. The wording comes from the describe functions.
 */
import {Pressable, StyleSheet, Text, View} from 'react-native'
import type {WatchdogRun} from '../api/operations'
import {developerTheme} from '../developerTheme'
import {describeCompany, describeRunOutcome, describeRunStart} from './watchdogTexts'

type WatchdogRunRowProps = {run: WatchdogRun; isOpen: boolean; onPress: () => void}

export function WatchdogRunRow({run, isOpen, onPress}: WatchdogRunRowProps) {
  // An empty error text counts as no failure, just like a missing one.
  const hasFailed = Boolean(run.error)
  // Empty while the run is closed, so the blocks below need no condition of their own. A failed
  // run lists no companies even when open, and a run without the field is treated as having none.
  const companies = isOpen && !hasFailed ? (run.companies ?? []) : []
  // Later styles win: a failed run turns from red to blue borders and background when opened,
  // while its outcome line stays red.
  return (
    <View style={[styles.run, hasFailed && styles.failed, isOpen && styles.open]}>
      <Pressable
        role="button"
        aria-expanded={isOpen}
        onPress={onPress}
        style={({pressed}) => [styles.head, pressed && styles.pressed]}
      >
        <Text style={styles.start}>
          {isOpen ? '▼' : '▸'} {describeRunStart(run)}
        </Text>
        <Text numberOfLines={hasFailed ? 1 : undefined} style={[styles.line, hasFailed && styles.down]}>
          {describeRunOutcome(run)}
        </Text>
      </Pressable>
      {companies.map(company => (
        <View key={company.companyKey} style={styles.company}>
          <Text style={styles.line}>{describeCompany(company)}</Text>
          {!!company.note && <Text style={styles.line}>ℹ {company.note}</Text>}
          <Names label="RETIRADOS" names={company.downNames} style={styles.down} />
          <Names label="RECUPERADOS" names={company.recoveredNames} style={styles.recovered} />
        </View>
      ))}
    </View>
  )
}

type NamesProps = {label: string; names?: string[] | null; style: {color: string}}

function Names({label, names, style}: NamesProps) {
  // Covers null, undefined and an empty list, so a label never stands without names. With two
  // names it reads "RETIRADOS: Uno, Dos", cut after three lines.
  if (!names?.length) return null
  return (
    <Text numberOfLines={3} style={[styles.line, style]}>
      {label}: {names.join(', ')}
    </Text>
  )
}

/**
 * The entries down and recovered hold only a colour, as they are laid over the common line style
 * and must not change its size.
 */
const styles = StyleSheet.create({
  run: {
    borderRadius: 8,
    borderWidth: 1,
    borderColor: developerTheme.paperLine,
    backgroundColor: '#f8fafc',
  },
  failed: {borderColor: '#fecaca', backgroundColor: '#fef2f2'},
  open: {borderColor: '#93c5fd', backgroundColor: '#eff6ff'},
  head: {gap: 2, padding: 10},
  pressed: {opacity: 0.7},
  start: {color: developerTheme.text, fontSize: 13, fontWeight: '700'},
  line: {color: '#475569', fontSize: 12, lineHeight: 18},
  company: {gap: 2, padding: 10, borderTopWidth: 1, borderTopColor: '#dbeafe'},
  down: {color: '#b91c1c'},
  recovered: {color: '#166534'},
})
