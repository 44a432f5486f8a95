import {useEffect, useEffectEvent, useRef} from 'react'
import {listenToForeground} from '../platform/appState'
import {isTvDevice} from '../platform/device'
import {readUptime} from '../platform/readUptime'
import {whenIdle} from '../ui/scheduleIdleTask'
import {runSpaced, type Spacing} from './runSpaced'
import {heartbeatTvScreenSession, type TvHeartbeatResult} from './screenSession'
import {
  describeTvDeviceType,
  getOrCreateTvDeviceId,
  readTvDeviceLabelAsync,
  readTvPantallaId,
} from './tvDevice'

export const TV_HEARTBEAT_INTERVAL_MS = 300_000

type ScreenHeartbeatInput = {
  isActive: boolean
  /** The viewer has logged in: such screens are counted more closely. */
  isUserLogin: boolean
  companyKey: string
  tvJwt: string
  /** The live channel on air or under preview; empty outside live TV and radio. */
  liveChannelName: string
  liveChannelCodec: string
  onAnswer: (answer: TvHeartbeatResult) => void
}

/** Tells the backend that this screen is in use. */
export function useScreenHeartbeat(input: ScreenHeartbeatInput): void {
  const {isActive, isUserLogin, companyKey, tvJwt} = input
  const spacing = useRef<Spacing>({isRunning: false, startedAt: 0})
  const readChannel = useEffectEvent(() => ({
    liveChannelName: input.liveChannelName,
    liveChannelCodec: input.liveChannelCodec,
  }))
  const onAnswer = useEffectEvent(input.onAnswer)

  useEffect(() => {
    if (!isActive) return
    let isStopped = false
    const isTv = isTvDevice()
    const deviceType = describeTvDeviceType()
    const otherIntervalMs = isUserLogin ? 90_000 : 120_000
    const intervalMs = isTv ? TV_HEARTBEAT_INTERVAL_MS : otherIntervalMs
    const firstDelayMs = isTv ? 60_000 : Math.min(15_000, Math.floor(intervalMs / 3))
    const minGapMs = isTv ? TV_HEARTBEAT_INTERVAL_MS : 85_000

    let timer: ReturnType<typeof setTimeout>

    const beat = () => {
      if (isStopped) return
      clearTimeout(timer)
      timer = setTimeout(beat, intervalMs)
      void runSpaced(spacing.current, minGapMs, async () => {
        const deviceId = await getOrCreateTvDeviceId()
        const deviceLabel = await readTvDeviceLabelAsync(companyKey)
        const pantallaId = await readTvPantallaId(companyKey)
        const screen = {companyKey, tvJwt, deviceId, deviceLabel, deviceType, pantallaId}
        const answer = await heartbeatTvScreenSession({...screen, ...readChannel()})
        if (!isStopped) onAnswer(answer)
      })
    }
    const readGapLeft = () => spacing.current.startedAt + minGapMs - readUptime()
    timer = setTimeout(() => whenIdle(beat, 5000), Math.max(firstDelayMs, readGapLeft()))
    // A box that sleeps stops its timers too, and its screen may be taken meanwhile.
    const stopForeground = listenToForeground(isForeground => {
      const hasBegun = spacing.current.startedAt > 0
      if (isForeground && hasBegun && readGapLeft() <= 0) beat()
    })
    return () => {
      isStopped = true
      clearTimeout(timer)
      stopForeground()
    }
  }, [isActive, isUserLogin, companyKey, tvJwt])
}
