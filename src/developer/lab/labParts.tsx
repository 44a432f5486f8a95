/*
 * Small building blocks shared by the lab's cards: a pressable chip, coloured tags and the status
 * line. They hold no state and draw what they are given. The verdict badge and the transport tag
 * only choose text or colours and leave the drawing to the plain tag.
 */
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {devTransportLabel} from '../../playback/transportModes'
import {developerTheme, webNoSelect} from '../developerTheme'

/**
 * The label is also the accessible name, so changing it changes what screen readers say and what
 * tests search for; the hint isn't part of that name.
 */
type ChipProps = {
  label: string
  active?: boolean
  onPress: () => void
  /** Its fill while it is active. */
  tone?: string
  /** In small type below the label. */
  hint?: string
  /**
   * Blocks presses and dims the chip just as pressing does.
   */
  disabled?: boolean
}

export function Chip({label, active = false, onPress, tone = '#2563eb', hint, disabled = false}: ChipProps) {
  // The active colours come after the base style and override it. A chip with a hint also grows,
  // so that chips in equally high tiles fill them even if their hints differ in length.
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-pressed={active}
      disabled={disabled}
      onPress={onPress}
      style={({pressed}) => [
        own.chip,
        !!hint && {flexGrow: 1},
        active && {borderColor: tone, backgroundColor: tone},
        (pressed || disabled) && {opacity: 0.75},
      ]}
    >
      <Text numberOfLines={1} style={[own.chipText, active && own.activeText]}>
        {label}
      </Text>
      {hint && <Text style={[own.hint, active && own.activeHint]}>{hint}</Text>}
    </Pressable>
  )
}

const badges = {
  untested: {text: 'SIN PROBAR', color: '#475569', backgroundColor: '#e2e8f0'},
  ok: {text: '✅ PROBADO OK', color: '#166534', backgroundColor: '#dcfce7'},
  fail: {text: '❌ FALLA', color: '#991b1b', backgroundColor: '#fee2e2'},
}

export function VerdictBadge({verdict}: {verdict?: string}) {
  // No verdict, or an empty one, counts as untested, "ok" as working and any other text as failed.
  // The text is split off so that the rest can go on as the tag's colours.
  const {text, ...colors} = badges[!verdict ? 'untested' : verdict === 'ok' ? 'ok' : 'fail']
  return <Tag text={text} {...colors} />
}

type TagProps = {text: string; color?: string; backgroundColor?: string}

export function Tag({text, color = developerTheme.accentInk, backgroundColor = '#ccfbf1'}: TagProps) {
  return (
    <Text numberOfLines={1} style={[own.tag, {color, backgroundColor}]}>
      {text}
    </Text>
  )
}

export const TransportTag = ({transport}: {transport: string}) => <Tag text={devTransportLabel(transport)} />

/** The one line in which the lab tells what came of the last step. */
export function LabStatus({text}: {text: string}) {
  // An empty text yields false, which React doesn't draw, so the box and its margins vanish as
  // well.
  return (
    text !== '' && (
      <View role="status" style={own.status}>
        <Text style={own.statusText}>{text}</Text>
      </View>
    )
  )
}

/**
 * Tags may shrink, so in a narrow row a long text is cut short instead of pushing its neighbours
 * out.
 */
const own = StyleSheet.create({
  chip: {
    minHeight: 40,
    justifyContent: 'center',
    maxWidth: '100%',
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: '#e2e8f0',
    backgroundColor: '#f1f5f9',
  },
  chipText: {color: '#475569', fontSize: 13, fontWeight: '600', ...webNoSelect},
  activeText: {color: '#FFFFFF', fontWeight: '800'},
  hint: {color: developerTheme.textMuted, fontSize: 11, ...webNoSelect},
  activeHint: {color: '#e0e7ff'},
  tag: {
    overflow: 'hidden',
    flexShrink: 1,
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: 6,
    fontSize: 11,
    lineHeight: 16,
    fontWeight: '700',
  },
  status: {
    marginVertical: 8,
    padding: 12,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: '#99f6e4',
    backgroundColor: '#f0fdfa',
  },
  statusText: {color: developerTheme.accentInk, fontSize: 14, lineHeight: 20, fontWeight: '600'},
})
