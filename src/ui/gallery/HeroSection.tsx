/*
 * Shows a pager of sample slides that moves on by itself, with a row of dots beneath. `index` is
 * the shared state: the timer and the pager hook can both set it, and the dots follow it. The
 * width of a slide is measured from the layout, and its height is worked out from that and the
 * shell.
 */
import {useEffect, useState} from 'react'
import {FlatList, StyleSheet, Text, View} from 'react-native'
import {HeroArtFill} from '../HeroArtFill'
import {useShell} from '../shellContext'
import {useMobileHeroPager} from '../useMobileHeroPager'
import {drawCover, drawLogo, nameTitle} from './galleryArt'
import {galleryStyles} from './galleryStyles'

/**
 * The titles are the keys of the slides and of the dots, so they must differ.
 */
const slides = [
  {title: nameTitle(1), uri: drawCover(1, 1280, 720)},
  {title: nameTitle(3), uri: drawCover(3)},
  {title: 'Canal 7', uri: drawLogo(7), logoArt: true},
  {title: 'Sin portada', uri: ''},
]

export function HeroSection() {
  const shell = useShell()
  const [index, setIndex] = useState(0)
  const [isPaused, setIsPaused] = useState(false)
  // Zero until the first layout, so the slides have neither width nor height in the first render.
  const [pageWidth, setPageWidth] = useState(0)
  // The ref is split off from the other props because the list takes it by itself; the rest is
  // spread onto the list as it is.
  const {pagerRef, ...pager} = useMobileHeroPager({
    index,
    setIndex,
    setPaused: setIsPaused,
    pageWidth,
    itemCount: slides.length,
  })

  // Each change of `index`, by hand or by timer, clears the old timer and starts a full five
  // seconds again. A pause clears it too, and nothing moves until the pause ends.
  useEffect(() => {
    if (isPaused) return
    // The remainder leads from the last slide to the first: (3 + 1) % 4 = 0.
    const timer = setTimeout(() => setIndex((index + 1) % slides.length), 5000)
    return () => clearTimeout(timer)
  }, [index, isPaused])

  // The smaller of two limits wins. In a shell 800 high that isn't compact, a width of 1000 gives
  // min(496, 420) = 420; at a width of 1600 the shell's height is the limit, with 496 instead of
  // 672.
  const height = Math.round(Math.min(shell.height * 0.62, pageWidth * (shell.isCompact ? 1.1 : 0.42)))
  return (
    <View style={galleryStyles.section}>
      <Text style={galleryStyles.heading}>Portada</Text>
      <View onLayout={event => setPageWidth(Math.round(event.nativeEvent.layout.width))}>
        <FlatList
          ref={pagerRef}
          {...pager}
          horizontal
          pagingEnabled
          showsHorizontalScrollIndicator={false}
          data={slides}
          keyExtractor={slide => slide.title}
          renderItem={({item}) => (
            <View style={{width: pageWidth, height}}>
              <HeroArtFill uri={item.uri} logoArt={item.logoArt} />
              <Text style={styles.title}>{item.title}</Text>
            </View>
          )}
          style={styles.frame}
        />
      </View>
      <View style={[galleryStyles.line, {justifyContent: 'center', gap: 6}]}>
        {slides.map((slide, at) => (
          <View key={slide.title} style={[styles.dot, at === index && styles.currentDot]} />
        ))}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  frame: {borderRadius: 18},
  title: {position: 'absolute', left: 24, bottom: 20, color: '#f8fafc', fontSize: 28, fontWeight: '800'},
  dot: {width: 6, height: 6, borderRadius: 3, backgroundColor: 'rgba(255,255,255,0.28)'},
  currentDot: {width: 20, backgroundColor: '#f8fafc'},
})
