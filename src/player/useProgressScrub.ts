import {useEffect, useRef, useState} from 'react'
import type {GestureResponderEvent, LayoutChangeEvent, View} from 'react-native'
import type {PlaybackPositionStore} from '../playback/playbackController.types'
import {clampRatio} from './PlayerProgressBar'

/** The player reports its new place a moment after the finger has left. */
const PREVIEW_LINGERS_MS = 450

type ProgressScrubOptions = {
  positionStore: PlaybackPositionStore
  /** Without it the knob follows the finger and returns. */
  seekTo?: (millis: number) => void
  revealControls: () => void
}

export function useProgressScrub({positionStore, seekTo, revealControls}: ProgressScrubOptions) {
  const [previewRatio, setPreviewRatio] = useState<number | null>(null)
  const trackRef = useRef<View>(null)
  const track = useRef({left: 0, width: 1})
  const clearTimer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(clearTimer.current), [])

  const measure = () => {
    trackRef.current?.measureInWindow?.(left => {
      if (Number.isFinite(left)) track.current.left = left
    })
  }

  const scrub = (event: GestureResponderEvent) => {
    clearTimeout(clearTimer.current)
    const ratio = readTouchRatio(event.nativeEvent, track.current)
    setPreviewRatio(ratio)
    const {durationMillis} = positionStore.getSnapshot()
    if (Number.isFinite(durationMillis) && durationMillis > 0) seekTo?.(Math.floor(ratio * durationMillis))
  }

  return {
    previewRatio,
    trackRef,
    onLayout: (event: LayoutChangeEvent) => {
      track.current.width = Math.max(1, event.nativeEvent.layout.width)
      measure()
    },
    onScrubStart: (event: GestureResponderEvent) => {
      revealControls()
      measure()
      scrub(event)
    },
    onScrub: scrub,
    onScrubEnd: () => {
      clearTimeout(clearTimer.current)
      clearTimer.current = setTimeout(() => setPreviewRatio(null), PREVIEW_LINGERS_MS)
    },
  }
}

export function readTouchRatio(
  {locationX, pageX}: {locationX?: number; pageX?: number},
  {left, width}: {left: number; width: number},
): number {
  if (Number.isFinite(locationX)) return clampRatio(Number(locationX) / width)
  if (Number.isFinite(pageX)) return clampRatio((Number(pageX) - left) / width)
  return 0
}

/** 0 for a live stream, which has no end. */
export function resolveShownRatio(positionMillis: number, durationMillis: number): number {
  const hasDuration = Number.isFinite(durationMillis) && durationMillis > 0
  return hasDuration ? clampRatio(positionMillis / durationMillis) : 0
}
