import {type ReactNode, useState} from 'react'
import {StyleSheet, View, type ViewStyle} from 'react-native'
import {CoverImage} from '../platform/CoverImage'

type TitlePictureProps = {
  /** The best first; empty texts are passed over. */
  urls: string[]
  style: ViewStyle
  /** What stands there when no picture comes. */
  children?: ReactNode
}

/** The first picture that loads. Where a better one becomes known, the former stands until that has come. */
export function TitlePicture({urls, style, children}: TitlePictureProps) {
  const [failedUrls, setFailedUrls] = useState<string[]>([])
  const [drawnUrls, setDrawnUrls] = useState<string[]>([])
  const url = urls.find(candidate => candidate && !failedUrls.includes(candidate))
  if (!url) return children
  if (url !== drawnUrls.at(-1)) setDrawnUrls([...drawnUrls.slice(-1), url])
  return (
    <View style={[style, styles.frame]}>
      {drawnUrls
        .filter(drawn => !failedUrls.includes(drawn))
        .map(drawn => (
          <CoverImage
            key={drawn}
            uri={drawn}
            fit="cover"
            style={styles.picture}
            onError={() => setFailedUrls(failed => [...failed, drawn])}
          />
        ))}
    </View>
  )
}

const styles = StyleSheet.create({
  frame: {overflow: 'hidden'},
  picture: {position: 'absolute', top: 0, left: 0, width: '100%', height: '100%'},
})
