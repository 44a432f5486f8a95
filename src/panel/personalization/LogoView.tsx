/*
 * Draws a captioned logo from an address, or nothing at all when the address is empty; the address
 * doubles as the image's key, so a new one mounts a fresh image.
 */
import {Image, StyleSheet, View} from 'react-native'
import {FieldNote} from '../../ui/form/FieldNote'

/** A logo that shows without being the field's own. */
export function LogoView({caption, url}: {caption: string; url: string}) {
  if (!url) return null
  return (
    <View style={styles.view}>
      <FieldNote text={caption} isAbove />
      <Image key={url} source={{uri: url}} resizeMode="contain" aria-label={caption} style={styles.logo} />
    </View>
  )
}

const styles = StyleSheet.create({
  view: {marginBottom: 16},
  logo: {width: 120, height: 72, borderRadius: 8, backgroundColor: '#1e293b'},
})
