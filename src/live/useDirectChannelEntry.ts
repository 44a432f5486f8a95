/*
 * Collects digits into a channel number and hands its position to `onSelectIndex` when the wait
 * runs out or the entry is confirmed. Every change goes through `show`, which writes a ref for the
 * next key and a state for the drawing and the timer. From typing, a listed number goes back to
 * idle and another one turns invalid for a while. Losing `enabled` or the channels drops the
 * entry.
 */
import {useEffect, useEffectEvent, useRef, useState} from 'react'

export const DIRECT_CHANNEL_ENTRY_IDLE_MS = 2500
export const DIRECT_CHANNEL_MAX_DIGITS = 4
export const DIRECT_CHANNEL_INVALID_MS = 2000
/** Long enough to see the last digit. */
const FULL_NUMBER_MS = 80

export type DirectChannelEntryInput = {
  enabled?: boolean
  channelCount?: number
  /** Told the position of the typed number, which counts from 1. */
  onSelectIndex?: (index: number) => void
  idleMs?: number
  maxDigits?: number
  resolveChannelLabel?: (index: number) => string
}

export type DirectEntryStatus = 'idle' | 'typing' | 'invalid'

type Entry = {digits: string; status: DirectEntryStatus}

const nothingTyped: Entry = {digits: '', status: 'idle'}

/** A channel's number, typed digit by digit as on any television set. */
export function useDirectChannelEntry({
  enabled = false,
  channelCount = 0,
  onSelectIndex,
  idleMs = DIRECT_CHANNEL_ENTRY_IDLE_MS,
  maxDigits = DIRECT_CHANNEL_MAX_DIGITS,
  resolveChannelLabel,
}: DirectChannelEntryInput) {
  const takesDigits = enabled && channelCount > 0
  // As many digits as the channel count has: 150 channels give 3, 9 give 1. It stays at least 1
  // even when `maxDigits` is 0.
  const digitCap = Math.max(1, Math.min(maxDigits, String(channelCount).length))
  const [shown, setShown] = useState(nothingTyped)
  // Keys come faster than the screen is drawn.
  const latest = useRef(nothingTyped)
  const show = (entry: Entry) => {
    latest.current = entry
    setShown(entry)
  }
  const reset = () => show(nothingTyped)

  const commit = () => {
    const {digits} = latest.current
    const number = Number(digits)
    if (!digits || !takesDigits) {
      reset()
      return false
    }
    if (number < 1 || number > channelCount) {
      show({digits, status: 'invalid'})
    } else {
      reset()
      onSelectIndex?.(number - 1)
    }
    // True for an invalid number too, since the key was used to show that.
    return true
  }

  const waitMs =
    shown.status === 'invalid'
      ? DIRECT_CHANNEL_INVALID_MS
      : shown.digits.length < digitCap
        ? idleMs
        : FULL_NUMBER_MS
  // An effect event sees the newest callbacks and count without their changes starting the wait
  // again.
  const onTimeUp = useEffectEvent(() => void (shown.status === 'typing' ? commit() : reset()))
  useEffect(() => {
    if (shown.status === 'idle') return
    const timer = setTimeout(() => onTimeUp(), waitMs)
    return () => clearTimeout(timer)
    // Each digit is a new entry and starts the wait again.
  }, [shown, waitMs])

  const dropEntry = useEffectEvent(reset)
  useEffect(() => {
    if (!takesDigits) dropEntry()
  }, [takesDigits])

  const appendDigit = (typed: string) => {
    // Takes `digit7` as well as `7`, and keeps the last digit of a longer text.
    const digit = typed.replace(/\D/g, '').slice(-1)
    if (!takesDigits || !digit) return false
    const {digits, status} = latest.current
    // A digit after an invalid number begins a new one. Beyond the cap it is cut off: 120 and then
    // 3 stays 120.
    const before = status === 'invalid' ? '' : digits
    show({digits: (before + digit).slice(0, digitCap), status: 'typing'})
    return true
  }

  // Hides the entry in the very drawing that stops taking digits, before the effect has cleared
  // it.
  const {digits, status} = takesDigits ? shown : nothingTyped
  const number = status === 'typing' ? Number(digits) : 0
  const isListed = number >= 1 && number <= channelCount
  return {
    digits,
    visible: status !== 'idle',
    status,
    previewLabel: isListed ? (resolveChannelLabel?.(number - 1) ?? '').trim() : '',
    digitCap,
    appendDigit,
    handleHardwareAction: (action: string) => /^digit\d$/.test(action) && appendDigit(action),
    confirm: () => enabled && latest.current.status === 'typing' && commit(),
    cancel: () => {
      const wasTyping = latest.current.status !== 'idle'
      if (wasTyping) reset()
      return wasTyping
    },
    reset,
  }
}
