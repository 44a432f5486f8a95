import {type ReactNode, useState} from 'react'
import type {ImageStyle} from 'react-native'
import {CoverImage} from '../platform/CoverImage'

type TitlePictureProps = {
  /** The best first; empty texts are passed over. */
  urls: string[]
  style: ImageStyle
  /** What stands there when no picture comes. */
  children?: ReactNode
}

/** The first picture that loads. */
export function TitlePicture({urls, style, children}: TitlePictureProps) {
  const [failedUrls, setFailedUrls] = useState<string[]>([])
  const url = urls.find(candidate => candidate && !failedUrls.includes(candidate))
  if (!url) return children
  return (
    <CoverImage
      key={url}
      uri={url}
      fit="cover"
      style={style}
      onError={() => setFailedUrls(failed => [...failed, url])}
    />
  )
}
