/*
 * Draws the rows for live sessions and stream requests. Both kinds prepare their texts and hand
 * them to one common row, passing the button's action and its busy state through untouched. The
 * session facts and the request's name are shared with the page, which repeats them in its
 * questions before something is ended.
 */
import {StyleSheet, Text, View} from 'react-native'
import {maskUrls} from '../../config/maskUrls'
import {CustomButton} from '../../ui/CustomButton'
import {formatPanelDatetime} from '../../ui/console/formatPanelDatetime'
import type {LiveSession, StreamRequest} from '../api/operations'
import {developerSurfaceSoft, developerTheme, styles} from '../developerTheme'

type RowActions = {onTerminate: () => void; terminating: boolean}

/**
 * The parts of the key go first and the separate fields fill the gaps: with the key "a|b" and the
 * account scope "c", the lines show a, b and c. What is in neither place shows as a dash.
 */
export function listSessionFacts({sessionKey = '', ...session}: LiveSession) {
  const {requesterIp, targetOrigin, accountScope, count} = session
  const [ip, origin, account] = sessionKey.split('|')
  return [
    `IP: ${ip || requesterIp || '—'}`,
    `Origen: ${origin || targetOrigin || '—'}`,
    `Usuario/clave: ${account || accountScope || '—'}`,
    `Conexiones: ${count || 0}`,
  ]
}

export function SessionRow({session, ...actions}: RowActions & {session: LiveSession}) {
  const {sessionKey = ''} = session
  // The title is the key's middle part: "a|b|c" gives "b". A key without one, such as "abc" or
  // "a||c", is shown whole.
  return (
    <ConnectionRow
      title={cutText(sessionKey.split('|')[1] || sessionKey, 60)}
      subtitle={`Sesión: ${cutText(sessionKey, 60)}`}
      button="Cerrar sesiones"
      lines={listSessionFacts(session)}
      {...actions}
    />
  )
}

export function RequestRow({request, ...actions}: RowActions & {request: StreamRequest}) {
  const {requestId = '', requesterIp, targetOrigin, accountScope} = request
  const {codecLabel = '', format, transcode, startedAt} = request
  // A format "ts" without transcode reads "format=ts · transcode=passthrough". When both are
  // missing, the line is left out below.
  const conversion = `format=${format || '—'} · transcode=${transcode || 'passthrough'}`
  return (
    <ConnectionRow
      head={codecLabel.trim() && `Codec: ${codecLabel.trim()}`}
      title={nameRequest(request)}
      subtitle={`Request ID: ${cutText(requestId, 36)}`}
      button="Cerrar"
      lines={[
        `IP: ${requesterIp || '—'}`,
        `Origen: ${targetOrigin || '—'}`,
        `Cuenta: ${accountScope || '—'}`,
        ...(format || transcode ? [conversion] : []),
        `Inicio: ${formatPanelDatetime(startedAt)}`,
      ]}
      {...actions}
    />
  )
}

/**
 * The address is masked before it is cut, so the mask gets the whole of it.
 */
export const nameRequest = ({targetUrl = ''}: StreamRequest) => cutText(maskUrls(targetUrl), 90)

/** Longer texts end in "…", three characters before their limit. */
export const cutText = (text: string, limit: number) =>
  text.length > limit ? `${text.slice(0, limit - 3)}…` : text

type ConnectionRowProps = RowActions & {
  head?: string
  title: string
  subtitle: string
  button: string
  lines: string[]
}

function ConnectionRow({head, title, subtitle, button, lines, ...actions}: ConnectionRowProps) {
  const {onTerminate, terminating} = actions
  // An empty head must become false, as React Native accepts no bare text outside a Text. The
  // lines are their own React keys, so they must differ within a row; their labels see to that.
  // While ending, the button shows "…" but keeps its name for screen readers.
  return (
    <View role="listitem" style={[developerSurfaceSoft, styles.compactCard]}>
      {!!head && <Text style={own.head}>{head}</Text>}
      <View style={own.top}>
        <View style={own.names}>
          <Text selectable style={styles.statsTitle}>
            {title}
          </Text>
          <Text selectable style={styles.lineMuted}>
            {subtitle}
          </Text>
        </View>
        <CustomButton
          title={terminating ? '…' : button}
          accessibilityLabel={button}
          variant="danger"
          disabled={terminating}
          onPress={onTerminate}
        />
      </View>
      <View style={own.lines}>
        {lines.map(line => (
          <Text key={line} selectable style={styles.statsLine}>
            {line}
          </Text>
        ))}
      </View>
    </View>
  )
}

/**
 * The names start at 200 wide and the row wraps, so the button moves below them where both don't
 * fit.
 */
const own = StyleSheet.create({
  head: {color: developerTheme.accentInk, fontSize: 17, fontWeight: '800'},
  top: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: 10},
  names: {flexGrow: 1, flexShrink: 1, flexBasis: 200, minWidth: 0},
  lines: {flexDirection: 'row', flexWrap: 'wrap', columnGap: 18},
})
