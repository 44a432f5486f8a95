import {useEffect, useState} from 'react'
import {Image} from 'react-native'
import {readPackagedImageSize} from '../platform/packagedImage'
import type {LogoSource} from '../theme/logoSource'

/** Kept, because the bar is drawn anew after each film: its logo must not jump every time. */
const ratios = new Map<string, number>()
const MAX_RATIO = 4

/** How many times wider than high the logo is drawn. */
export function useLogoRatio(source: LogoSource | number): number {
  const uri = typeof source === 'number' ? '' : source.uri
  const [measured, setMeasured] = useState({uri, ratio: ratios.get(uri)})

  useEffect(() => {
    if (!uri) return
    const ratio = ratios.get(uri)
    if (ratio) return setMeasured({uri, ratio})
    let isStale = false
    const onSize = (width: number, height: number) => {
      ratios.set(uri, toRatio({width, height}))
      if (!isStale) setMeasured({uri, ratio: ratios.get(uri)})
    }
    Image.getSize(uri, onSize, () => {})
    return () => {
      isStale = true
    }
  }, [uri])

  if (typeof source === 'number') return toRatio(readPackagedImageSize(source))
  return (measured.uri === uri && measured.ratio) || 1
}

function toRatio({width, height}: {width: number; height: number}) {
  return width && height ? Math.min(MAX_RATIO, Math.max(1, width / height)) : 1
}
