/*
 * Draws a message over the whole area: an image or an icon, then a title and a text, centred in
 * front of a blurred glow. Colours are made drawable first, and the layout sizes go through
 * `scale`, so one component serves both a window and a small frame. Its own state is the address
 * of the image that failed, which decides between image and icon.
 */
import Ionicons from '@expo/vector-icons/Ionicons'
import {useState} from 'react'
import {Image, ScrollView, StyleSheet, Text, View} from 'react-native'
import type {AccessScreen} from './accessScreens'
import {keepSize, type Scale} from './logoPlacement'
import {asText} from './readValue'
import {toColor, withHexAlpha} from './toColor'
import {useRemoteScroll} from './useRemoteScroll'

/**
 * Each field of the message may be missing or null; the component then takes a fallback or leaves
 * that part out.
 */
type CompanyAccessScreenProps = {[Key in keyof AccessScreen]?: AccessScreen[Key] | null} & {
  /** Maps sizes to the window; without it they stay as they are, as a preview in a small frame needs them. */
  scale?: Scale
}

/** A company's message that takes the place of the app. */
export function CompanyAccessScreen({
  icon,
  imageUrl,
  title,
  message,
  backgroundColor,
  textColor,
  scale = keepSize,
}: CompanyAccessScreenProps) {
  // An address of blanks becomes empty here and so counts as no image.
  const uri = asText(imageUrl).trim()
  // Keeps the failed address, not a flag: when `imageUrl` changes, the new address differs from
  // the stored one and gets its own try without any reset.
  const [failedUri, setFailedUri] = useState('')
  const remoteScroll = useRemoteScroll(scale(120))
  // The fallback is for an unreadable colour as much as for a missing one, so the glow and the
  // ring below have a colour to be derived from.
  const background = toColor(backgroundColor) || '#000000'
  const color = toColor(textColor) || '#FFFFFF'

  // A radius of half the side makes a circle, as with 360 and 180 or 80 and 40; the image frame
  // with 132 and 16 is a rounded square.
  const box = (side: number, borderRadius: number) => ({
    width: scale(side),
    height: scale(side),
    borderRadius: scale(borderRadius),
  })
  // The glow comes first so that the content is drawn over it. Its left edge is at the middle of
  // the parent, and the negative margin moves it back by half its width: 180 of 360 when the scale
  // changes nothing.
  return (
    <View style={[styles.root, {backgroundColor: background}]}>
      <View
        style={[
          styles.glow,
          box(360, 180),
          {marginLeft: -scale(360) / 2, backgroundColor: withHexAlpha(color, '22')},
        ]}
      />
      <ScrollView
        {...remoteScroll}
        style={styles.scroll}
        contentContainerStyle={[styles.scrolled, {padding: scale(28)}]}
      >
        <View style={[styles.content, {maxWidth: scale(440)}]}>
          {uri && uri !== failedUri ? (
            <View style={[styles.emblem, box(132, 16), {marginBottom: scale(24)}]}>
              <Image
                source={{uri}}
                style={box(120, 0)}
                resizeMode="contain"
                onError={() => setFailedUri(uri)}
              />
            </View>
          ) : (
            <View
              style={[
                styles.emblem,
                styles.ring,
                box(80, 40),
                {marginBottom: scale(24), borderColor: withHexAlpha(color, '44')},
              ]}
            >
              <Ionicons name={toGlyph(icon)} size={scale(40)} color={color} aria-hidden selectable={false} />
            </View>
          )}
          {title ? (
            <Text
              role="heading"
              style={[styles.title, {color, fontSize: scale(24), marginBottom: scale(14)}]}
            >
              {title}
            </Text>
          ) : null}
          {message ? (
            <Text style={[styles.message, {color, fontSize: scale(16), lineHeight: scale(24)}]}>
              {message}
            </Text>
          ) : null}
        </View>
      </ScrollView>
    </View>
  )
}

/**
 * A missing icon name, or one that the glyph map doesn't have, becomes the information circle.
 */
function toGlyph(icon: string | null | undefined) {
  const name = icon && icon in Ionicons.glyphMap ? icon : 'information-circle-outline'
  return name as keyof typeof Ionicons.glyphMap
}

/**
 * `flexGrow` in `scrolled` lets a short message fill the scroll view and sit in its middle, while
 * a long one grows past it and scrolls.
 */
const styles = StyleSheet.create({
  root: {flex: 1, width: '100%', overflow: 'hidden'},
  glow: {position: 'absolute', top: '18%', left: '50%', pointerEvents: 'none', filter: 'blur(48px)'},
  scroll: {flex: 1, width: '100%'},
  scrolled: {flexGrow: 1, alignItems: 'center', justifyContent: 'center'},
  content: {width: '100%', alignItems: 'center'},
  emblem: {alignItems: 'center', justifyContent: 'center'},
  ring: {borderWidth: 2, backgroundColor: 'rgba(0,0,0,0.12)'},
  title: {fontWeight: '800', textAlign: 'center', letterSpacing: -0.3},
  message: {fontWeight: '500', textAlign: 'center', opacity: 0.92},
})
