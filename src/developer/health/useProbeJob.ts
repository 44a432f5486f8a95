import {useEffect, useEffectEvent} from 'react'
import {log} from '../../config/log'
import {fetchDeveloperHealthProbeJob, type HealthProbeJob, startDeveloperHealthProbe} from '../api/operations'
import {RefusedError} from '../api/rest'
import {useCompanyState} from '../useCompanyState'
import {hasProbeEnded} from './probeJob'

const POLL_MS = 2000

type ProbeState = {
  job: HealthProbeJob | null
  /** The last one seen to finish, which a new one hasn't reached yet. */
  lastDone: HealthProbeJob | null
  /** The start whose answer is awaited. */
  order: object | null
}

const noProbe: ProbeState = {job: null, lastDone: null, order: null}

/** The probe of a company, followed to its end. With another company chosen nothing of it is left. */
export function useProbeJob(companyKey: string) {
  const [{job, lastDone, order}, change] = useCompanyState(companyKey, noProbe)

  /** Throws what can be shown; the former job then stays. */
  const start = async (probe: {kinds: string[]; limit: number}): Promise<void> => {
    const own = {}
    change({order: own})
    const end = (started?: Partial<ProbeState>) =>
      change(now => (now.order === own ? {...started, order: null} : {}))
    await startDeveloperHealthProbe({companyKey, ...probe}).then(
      started => end({job: started}),
      error => {
        end()
        throw error
      },
    )
  }

  const id = job && !hasProbeEnded(job) ? job.id : undefined
  const take = useEffectEvent((next: HealthProbeJob | undefined) =>
    change(next?.status === 'done' ? {job: next, lastDone: next} : {job: next ?? null}),
  )
  const breakOff = useEffectEvent(() => change(now => (now.job ? {job: {...now.job, status: 'error'}} : {})))
  useEffect(() => {
    if (!id) return
    let isAsking = false
    let isOver = false
    const ask = async () => {
      if (isAsking) return
      isAsking = true
      try {
        const next = await fetchDeveloperHealthProbeJob(id, companyKey)
        if (!isOver) take(next)
      } catch (error) {
        if (!isOver) log.error('Error polling health job:', error)
        // A server that was started anew knows nothing of the probe.
        if (!isOver && error instanceof RefusedError) breakOff()
      }
      isAsking = false
    }
    const timer = setInterval(ask, POLL_MS)
    return () => {
      isOver = true
      clearInterval(timer)
    }
  }, [id, companyKey])

  return {job, lastDone, isStarting: order !== null, start, drop: () => change(noProbe)}
}
