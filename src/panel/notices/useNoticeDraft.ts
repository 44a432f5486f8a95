import {useState} from 'react'
import {appAlert} from '../../ui/appAlert'
import {useServerChange, useTellUser} from '../../ui/console/serverData'
import {keepEdits} from '../look/keepEdits'
import {emptyNoticeForm, type NoticeForm, readNoticeForm} from './noticeForm'
import {createAdminInAppNotification, type NewNotice} from './noticeOperations'

export type NoticeDraft = ReturnType<typeof useNoticeDraft>

/** The notice that is being written, and its publication. */
export function useNoticeDraft(companyKey: string) {
  const [form, setForm] = useState(emptyNoticeForm)
  const publishing = useServerChange(companyKey.trim(), publishNotice, ['notices'])
  const {tell, tellFailure} = useTellUser()

  const publish = async () => {
    const read = readNoticeForm(companyKey, form)
    if ('refusal' in read) return appAlert('Aviso', read.refusal)
    const answer = form.isScheduled
      ? 'Aviso programado. Aparecerá en la campanita de la app TV a la hora indicada.'
      : 'Aviso publicado. Los clientes lo verán en la campanita de notificaciones de la app TV.'
    try {
      await publishing.send(read.notice)
      // What was typed for the next one meanwhile stays.
      setForm(now => keepEdits(emptyNoticeForm, form, now))
      tell('Publicado', answer)
    } catch (error) {
      tellFailure('createInAppNotification', error, 'No se pudo publicar el aviso')
    }
  }

  return {
    form,
    change: (changed: Partial<NoticeForm>) => setForm(now => ({...now, ...changed})),
    clear: () => setForm(emptyNoticeForm),
    publish,
    isPublishing: publishing.isPending,
  }
}

async function publishNotice(notice: NewNotice) {
  if (!(await createAdminInAppNotification(notice))) throw new Error('No se pudo publicar el aviso')
}
