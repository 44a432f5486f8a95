import {useWindowDimensions} from 'react-native'
import {getFormFactor} from './getFormFactor'

/** An Android TV's window is 960 points wide, a web television's 1280 or 1920: this makes one picture of them. */
export function useTvZoom(): number {
  const {width, height} = useWindowDimensions()
  const {isTVLike, longest} = getFormFactor(width, height)
  return isTVLike ? Math.max(1, longest / 960) : 1
}
