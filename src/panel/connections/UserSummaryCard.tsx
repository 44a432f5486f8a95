/*
 * Draws one user's card: name, open connections against the limit, channels, counts by source and
 * a row per connection. It keeps no state: the summary and the ids being unlinked come from above,
 * and a press goes back up with its whole row. The header's numbers come from the summary and the
 * table from `connections`, so they need not agree, as one provider row can stand for several
 * connections.
 */
import {StyleSheet, Text, View} from 'react-native'
import {CustomButton} from '../../ui/CustomButton'
import {
  connectionSourceLabel,
  formatConnectionDuration,
  type LiveUser,
  type PanelLiveConnectionRow,
} from './liveConnections'

type UserSummaryCardProps = {
  summary: LiveUser
  /**
   * Gets the whole row, because the question put to the operator names the device and the user
   * besides using the id.
   */
  onRevokeTovix: (row: PanelLiveConnectionRow) => void
  /** Devices that are being unlinked. */
  revokingIds: readonly string[]
}

/** One user's open connections. */
export function UserSummaryCard({summary, onRevokeTovix, revokingIds}: UserSummaryCardProps) {
  const {usuarioCi, nombreClienteUsuario, openConnectionsCount, maxConnections, connections} = summary
  // A blank label falls through to the names: '  ' with ['Uno', 'Dos'] gives 'Uno, Dos'. With
  // neither, the value is empty or undefined and the text below says that no channel was told.
  const channels = summary.channelsLabel?.trim() || summary.channelNames?.join(', ')
  // The limit shows only above zero, so null, undefined and 0 all read as no known limit. A row's
  // key is its connection id, else its source with the device id or position, such as 'iptv 0'. A
  // row without a device looks up '' among the ids being unlinked, and the section starts no
  // unlinking for an empty id, so such a row doesn't appear busy.
  return (
    <View role="listitem" style={styles.card}>
      <View style={styles.header}>
        <View style={styles.names}>
          <Text selectable style={styles.user}>
            {usuarioCi || '—'}
          </Text>
          <Text style={styles.muted}>{nombreClienteUsuario || '—'}</Text>
        </View>
        <View style={styles.badge}>
          <Text style={styles.count}>{openConnectionsCount ?? 0}</Text>
          <Text style={styles.countLabel}>
            abiertas{Number(maxConnections) > 0 && ` / ${maxConnections} máx.`}
          </Text>
        </View>
      </View>
      <Text style={styles.text}>
        <Text style={styles.bold}>Canales:</Text> {channels || 'Sin canal informado'}
      </Text>
      <Text style={styles.small}>
        IPTV: {summary.iptvConnections ?? 0} · Tovix: {summary.tovixConnections ?? 0}
      </Text>
      {connections.length > 0 && (
        <View role="table" style={styles.table}>
          {connections.map((row, index) => (
            <ConnectionRow
              key={row.connectionId ?? `${row.source} ${row.deviceId ?? index}`}
              row={row}
              isRevoking={revokingIds.includes(row.deviceId?.trim() ?? '')}
              onRevoke={() => onRevokeTovix(row)}
            />
          ))}
        </View>
      )}
    </View>
  )
}

/**
 * `onRevoke` takes no argument, as the card has already bound the row to it.
 */
type ConnectionRowProps = {row: PanelLiveConnectionRow; isRevoking: boolean; onRevoke: () => void}

function ConnectionRow({row, isRevoking, onRevoke}: ConnectionRowProps) {
  const {source, format, durationSec, ip, deviceId, deviceLabel} = row
  // An absent format or address drops out together with its separator, whereas an unknown duration
  // stays as a dash. Format 'ts' with 65 seconds and no address gives 'ts · 00:01:05'.
  const details = [format, formatConnectionDuration(durationSec), ip].filter(Boolean).join(' · ')
  // The button needs the app as source and a device id that isn't blank, since the section unlinks
  // by that id. The action cell stays without a button too, which keeps the columns aligned. As
  // the buttons share one title, the accessibility label names the device.
  return (
    <View role="row" style={styles.row}>
      <View style={styles.cells}>
        <Text role="cell" style={styles.source}>
          {connectionSourceLabel(source)}
        </Text>
        <View role="cell" style={styles.channel}>
          <Text numberOfLines={2} style={styles.text}>
            {nameChannel(row)}
          </Text>
          <Text style={styles.small}>{details}</Text>
        </View>
      </View>
      <View role="cell" style={styles.action}>
        {source?.toLowerCase() === 'tovix' && !!deviceId?.trim() && (
          <CustomButton
            variant="danger"
            title={isRevoking ? '…' : 'Desvincular'}
            accessibilityLabel={`Desvincular ${deviceLabel || deviceId}`}
            disabled={isRevoking}
            onPress={onRevoke}
            style={styles.revoke}
          />
        )}
      </View>
    </View>
  )
}

function nameChannel({summaryOnly, iptvActiveCons, channelName, deviceLabel}: PanelLiveConnectionRow) {
  // Both conditions must hold: a summary row with 3 connections tells that number, while one with
  // 0 or null goes on to the channel's name, the device's label or a dash.
  if (summaryOnly && iptvActiveCons) {
    return `${iptvActiveCons} conexión(es) — canal no detallado por el proveedor`
  }
  return channelName || deviceLabel || '—'
}

/**
 * Source and channel share a line from 120 + 12 + 160 = 292 wide; in less room the channel wraps
 * below. The `minWidth: 0` entries let long text shrink instead of pushing the badge or the button
 * out.
 */
const styles = StyleSheet.create({
  card: {
    gap: 6,
    padding: 14,
    borderRadius: 10,
    borderWidth: 1,
    borderColor: '#d7dee8',
    backgroundColor: '#FFFFFF',
  },
  header: {flexDirection: 'row', alignItems: 'flex-start', gap: 12},
  names: {flex: 1, minWidth: 0},
  user: {color: '#0f172a', fontSize: 16, lineHeight: 22, fontWeight: '700'},
  muted: {color: '#64748b', fontSize: 14, lineHeight: 20},
  badge: {
    alignItems: 'center',
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: 10,
    backgroundColor: '#eff6ff',
  },
  count: {color: '#0B79D0', fontSize: 20, lineHeight: 26, fontWeight: '800'},
  countLabel: {color: '#475569', fontSize: 12, lineHeight: 16},
  text: {color: '#334155', fontSize: 14, lineHeight: 20},
  bold: {fontWeight: '700'},
  small: {color: '#64748b', fontSize: 12, lineHeight: 17},
  table: {marginTop: 4},
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingVertical: 8,
    borderTopWidth: 1,
    borderTopColor: '#f1f5f9',
  },
  // On a phone the source stands above the channel.
  cells: {flex: 1, minWidth: 0, flexDirection: 'row', flexWrap: 'wrap', columnGap: 12},
  source: {width: 120, color: '#0f172a', fontSize: 13, lineHeight: 20, fontWeight: '700'},
  channel: {flexGrow: 1, flexShrink: 1, flexBasis: 160, minWidth: 0},
  action: {width: 112},
  revoke: {minWidth: 0, minHeight: 40},
})
