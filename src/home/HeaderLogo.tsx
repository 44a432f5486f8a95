import {Image} from 'react-native'
import type {LogoSource} from '../theme/logoSource'
import {useLogoRatio} from './useLogoRatio'

type HeaderLogoProps = {
  source: LogoSource | number
  name: string
  height: number
  borderRadius: number
  opacity: number
}

/** As wide as its picture: most logos are words, and nobody could read them in a square. */
export function HeaderLogo({source, name, height, borderRadius, opacity}: HeaderLogoProps) {
  const width = Math.round(height * useLogoRatio(source))
  return (
    <Image
      source={source}
      aria-label={name}
      resizeMode="contain"
      style={{width, height, borderRadius, opacity}}
    />
  )
}
