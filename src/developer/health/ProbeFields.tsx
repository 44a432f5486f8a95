/*
 * Offers a switch for each kind of stream and a field for the limit. Both values belong to the
 * parent: each change is handed up, and the fields show whatever comes back.
 */
import {StyleSheet, Text, View} from 'react-native'
import {AppSwitchRow} from '../../ui/AppSwitchRow'
import {AppTextInput} from '../../ui/AppTextInput'
import {styles} from '../developerTheme'
import {PROBE_KINDS, type ProbeKind} from './probeJob'

type ProbeFieldsProps = {
  kinds: readonly ProbeKind[]
  onKinds: (kinds: ProbeKind[]) => void
  /** As typed. */
  limit: string
  /**
   * Gets the text unread: the numeric input mode only suggests a keyboard, so letters or an empty
   * text can arrive.
   */
  onLimit: (limit: string) => void
}

/** Which streams a probe takes, and how many. */
export function ProbeFields({kinds, onKinds, limit, onLimit}: ProbeFieldsProps) {
  const isChosen = (kind: ProbeKind) => kinds.includes(kind)
  // Builds the new list from PROBE_KINDS, so its order doesn't depend on the order of presses.
  // With the first and third kinds chosen, toggling the second gives first, second, third.
  // Switching off the last one gives an empty list.
  const toggle = (changed: ProbeKind) =>
    onKinds(
      PROBE_KINDS.map(({kind}) => kind).filter(kind => (kind === changed ? !isChosen(kind) : isChosen(kind))),
    )
  return (
    <View style={own.row}>
      {PROBE_KINDS.map(({kind, label}) => (
        <View key={kind} style={own.kind}>
          <AppSwitchRow label={label} value={isChosen(kind)} onValueChange={() => toggle(kind)} />
        </View>
      ))}
      <View style={own.limit}>
        <Text style={styles.clientNote}>Límite:</Text>
        <AppTextInput
          aria-label="Límite"
          value={limit}
          onChangeText={onLimit}
          inputMode="numeric"
          style={own.limitField}
        />
      </View>
    </View>
  )
}

const own = StyleSheet.create({
  row: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', columnGap: 10},
  kind: {flexGrow: 1, flexBasis: 150},
  limit: {flexDirection: 'row', alignItems: 'center', gap: 8},
  limitField: {width: 90},
})
