import {useState} from 'react'
import {Image, type ImageStyle, type StyleProp} from 'react-native'

type NotificationImageProps = {
  uri: string
  label: string
  resizeMode?: 'cover' | 'contain'
  style?: StyleProp<ImageStyle>
}

/** A picture that doesn't load leaves no gap. */
export function NotificationImage({uri, label, resizeMode = 'cover', style}: NotificationImageProps) {
  const [failedUri, setFailedUri] = useState('')
  if (!uri || uri === failedUri) return null
  return (
    <Image
      source={{uri}}
      resizeMode={resizeMode}
      accessibilityLabel={label}
      onError={() => setFailedUri(uri)}
      style={style}
    />
  )
}
