import {StyleSheet, Text, View} from 'react-native'
import {developerTheme} from '../developerTheme'

/** A text to select and copy. */
export function ReadOnlyBox({caption, text}: {caption: string; text: string}) {
  return (
    <View style={{gap: 4}}>
      <Text style={styles.caption}>{caption}</Text>
      <Text selectable style={styles.box}>
        {text}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  caption: {color: developerTheme.textMuted, fontSize: 12, fontWeight: '700'},
  box: {
    padding: 10,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: developerTheme.paperLine,
    backgroundColor: '#f8fafc',
    color: developerTheme.text,
    fontSize: 12,
    lineHeight: 18,
  },
})
