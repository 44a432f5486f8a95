/*
 * Holds the form of a notice and publishes it without doubling one whose answer got lost.
 * `publish` turns the form into a notice and hands it to `publishNotice`. If the answer gets lost,
 * the notice is remembered with the list known before it, and sending the same notice again looks
 * for it on the server before creating anything.
 */
import {useState} from 'react'
import {isLostChange} from '../../config/lostChanges'
import {appAlert} from '../../ui/appAlert'
import {useServerChange, useServerData, useTellUser} from '../../ui/console/serverData'
import {findMade} from '../findMade'
import {keepEdits} from '../look/keepEdits'
import {describePublication, emptyNoticeForm, type NoticeForm, readNoticeForm} from './noticeForm'
import {
  createAdminInAppNotification,
  fetchAdminInAppNotifications,
  type InAppNotification,
  type NewNotice,
} from './noticeOperations'

export type NoticeDraft = ReturnType<typeof useNoticeDraft>

/** What was sent without an answer, and what was published before it. */
type LostNotice = {notice: NewNotice; before: readonly InAppNotification[]}

/**
 * A blank key switches the reading off. `publishNotice` compares a fresh list with one read here,
 * so both ask with the same 40.
 */
export function usePublishedNotices(companyKey: string, isEnabled = true) {
  const key = companyKey.trim()
  return useServerData(key, ['notices'], () => fetchAdminInAppNotifications(key, 40), {
    isEnabled: isEnabled && key !== '',
  })
}

/** The notice that is being written, and its publication. */
export function useNoticeDraft(companyKey: string) {
  const [form, setForm] = useState(emptyNoticeForm)
  const publishing = useServerChange(companyKey.trim(), publishNotice, ['notices'])
  // Doesn't ask for the list itself, so `published` can be undefined.
  const {data: published} = usePublishedNotices(companyKey, false)
  const [lost, setLost] = useState<LostNotice>()
  const {tell, tellFailure} = useTellUser()

  const publish = async () => {
    const read = readNoticeForm(companyKey, form)
    if ('refusal' in read) return appAlert('Aviso', read.refusal)
    // Any changed field makes it another notice, which is sent as new while the lost one stays
    // remembered.
    const again = lost && JSON.stringify(lost.notice) === JSON.stringify(read.notice) ? lost : undefined
    try {
      const {scheduleStatus} = await publishing.send({notice: read.notice, lost: again})
      // Once the lost notice is settled, sending the same text again is meant as a second notice.
      if (again) setLost(undefined)
      // What was typed for the next one meanwhile stays.
      setForm(now => keepEdits(emptyNoticeForm, form, now))
      tell('Publicado', describePublication(read.notice, scheduleStatus))
    } catch (error) {
      // After a repeated loss the first `before` is kept: a newer list may already hold the notice
      // and would hide that it was made.
      const before = again?.before ?? published
      if (isLostChange(error) && before) setLost({notice: read.notice, before})
      tellFailure('createInAppNotification', error, 'No se pudo publicar el aviso')
    }
  }

  return {
    form,
    // Works on the latest form, so two changes in a row don't undo each other.
    change: (changed: Partial<NoticeForm>) => setForm(now => ({...now, ...changed})),
    clear: () => setForm(emptyNoticeForm),
    publish,
    isPublishing: publishing.isPending,
  }
}

async function publishNotice({notice, lost}: {notice: NewNotice; lost?: LostNotice}) {
  if (lost) {
    const published = await fetchAdminInAppNotifications(notice.companyKey, 40)
    // Found means that the earlier attempt did succeed, so its notice is the answer and nothing is
    // created.
    const made = findMade(published, lost.before, ({title}) => title.trim() === notice.title)
    if (made) return made
  }
  const made = await createAdminInAppNotification(notice)
  // An empty answer counts as a failure and reaches the `catch` of `publish`.
  if (!made) throw new Error('No se pudo publicar el aviso')
  return made
}
