/*
 * Shares the spacing, text and tile looks of the gallery's sections, in light text for a dark
 * page; `paper` alone gives a light ground.
 */
import {StyleSheet} from 'react-native'

export const galleryStyles = StyleSheet.create({
  section: {gap: 16, marginBottom: 48},
  heading: {color: '#f8fafc', fontSize: 22, lineHeight: 28, fontWeight: '800'},
  line: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12},
  paper: {padding: 20, borderRadius: 16, backgroundColor: '#f1f5f9'},
  tile: {
    paddingHorizontal: 20,
    paddingVertical: 12,
    borderRadius: 12,
    backgroundColor: 'rgba(255,255,255,0.08)',
  },
  tileText: {color: '#f8fafc', fontSize: 15, fontWeight: '700'},
})
