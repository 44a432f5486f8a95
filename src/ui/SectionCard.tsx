import type {ReactNode} from 'react'
import {type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle} from 'react-native'
import {HelpButton} from './HelpButton'
import {surfaceRaised} from './surfaces'

type SectionCardProps = {
  title: string
  description?: string
  help?: string
  /** Takes the place of the card's own surface. */
  cardStyle?: StyleProp<ViewStyle>
  /** A back office's own look, laid over this one. */
  styles?: SectionCardStyles
  children?: ReactNode
}

type SheetStyle = StyleProp<Omit<TextStyle, 'cursor'>>
type SectionCardPart =
  | 'sectionCard'
  | 'sectionTitleRow'
  | 'sectionTitle'
  | 'sectionHelpBtn'
  | 'sectionHelpBtnText'
  | 'sectionDescription'
export type SectionCardStyles = Partial<Record<SectionCardPart, SheetStyle>>

export function SectionCard({
  title,
  description,
  help,
  cardStyle,
  styles: look = {},
  children,
}: SectionCardProps) {
  return (
    <View style={[styles.card, cardStyle ?? surface, look.sectionCard]}>
      <View style={[styles.header, look.sectionTitleRow]}>
        <Text role="heading" style={[styles.title, look.sectionTitle]}>
          {title}
        </Text>
        <HelpButton
          title={title}
          text={help}
          style={look.sectionHelpBtn}
          textStyle={look.sectionHelpBtnText}
        />
      </View>
      {description ? (
        <Text style={[styles.description, look.sectionDescription]}>{description}</Text>
      ) : (
        <View style={styles.gap} />
      )}
      <View style={styles.content}>{children}</View>
    </View>
  )
}

const surface = surfaceRaised({
  backgroundColor: '#FFFFFF',
  borderColor: '#d7dee8',
  borderRadius: 10,
  intensity: 'soft',
})

const styles = StyleSheet.create({
  card: {
    width: '100%',
    maxWidth: '100%',
    overflow: 'hidden',
    marginBottom: 16,
    padding: 20,
    borderRadius: 10,
    borderWidth: 1,
    borderColor: '#d7dee8',
    backgroundColor: '#FFFFFF',
  },
  header: {flexDirection: 'row', alignItems: 'center', gap: 12},
  title: {
    flex: 1,
    flexShrink: 1,
    minWidth: 0,
    color: '#0f172a',
    fontSize: 15,
    fontWeight: 'bold',
    letterSpacing: 15 * 0.025,
  },
  description: {marginTop: 6, marginBottom: 16, color: '#64748b', fontSize: 13, lineHeight: 19},
  gap: {height: 12},
  content: {width: '100%'},
})
