import {
  buildLocalIsoDatetime,
  expiryFieldsFromDurationPreset,
  NOTIFICATION_DURATION_PRESETS,
} from '../../theme/notificationForm'
import {pickNotificationImageUrl} from '../../theme/notificationImage'
import type {FormField} from '../../ui/form/formField.types'
import type {NewNotice} from './noticeOperations'

export const emptyNoticeForm = {
  notificationType: 'announcement',
  title: '',
  body: '',
  imageUrl: '',
  linkUrl: '',
  linkLabel: '',
  usuarioCi: '',
  isScheduled: false,
  publishDate: '',
  publishTime: '',
  duration: 'none',
  expiresEnabled: false,
  expiresDate: '',
  expiresTime: '',
}

export type NoticeForm = typeof emptyNoticeForm

/** The end of a notice that is shown for some days moves with its beginning. */
function findEnd(values: NoticeForm): Partial<NoticeForm> {
  const {duration, isScheduled, publishDate, publishTime} = values
  const end = expiryFieldsFromDurationPreset(duration, isScheduled, publishDate, publishTime)
  return {expiresDate: '', expiresTime: '', ...end}
}

const movesEnd =
  (name: keyof NoticeForm) =>
  (value: unknown, values: NoticeForm): Partial<NoticeForm> =>
    values.duration === 'custom' ? {} : findEnd({...values, [name]: value})

const isScheduled = (values: NoticeForm) => values.isScheduled
const endsWhenTyped = ({duration}: NoticeForm) => duration === 'custom'

export const timingFields: readonly FormField<NoticeForm>[] = [
  {
    name: 'isScheduled',
    kind: 'switch',
    label: 'Programar publicación (fecha y hora)',
    alsoSets: movesEnd('isScheduled'),
  },
  {
    name: 'publishDate',
    kind: 'date',
    isHalf: true,
    label: 'Fecha (AAAA-MM-DD)',
    placeholder: '2026-05-21',
    isShown: isScheduled,
    alsoSets: movesEnd('publishDate'),
  },
  {
    name: 'publishTime',
    kind: 'time',
    isHalf: true,
    label: 'Hora (HH:MM)',
    placeholder: '14:30',
    isShown: isScheduled,
    alsoSets: movesEnd('publishTime'),
  },
  {
    name: 'duration',
    kind: 'chips',
    label: 'Duración visible para el cliente',
    options: NOTIFICATION_DURATION_PRESETS.map(({value, label}) => ({value, label})),
    hint: describeDuration,
    alsoSets: (duration, values) => findEnd({...values, duration: String(duration)}),
  },
  {
    name: 'expiresDate',
    kind: 'date',
    isHalf: true,
    label: 'Fin — fecha',
    placeholder: '2026-06-01',
    isShown: endsWhenTyped,
  },
  {
    name: 'expiresTime',
    kind: 'time',
    isHalf: true,
    label: 'Fin — hora',
    placeholder: '23:59',
    isShown: endsWhenTyped,
  },
]

export function describeDuration({duration, expiresEnabled, expiresDate, expiresTime}: NoticeForm): string {
  const hint = NOTIFICATION_DURATION_PRESETS.find(({value}) => value === duration)?.hint ?? ''
  const end = [expiresDate.trim(), expiresTime.trim()].filter(Boolean).join(' ')
  return expiresEnabled && expiresDate.trim() ? `${hint} · Fin: ${end}` : hint
}

/** The notice as it is sent, or what the form still lacks. */
export function readNoticeForm(
  companyKey: string,
  form: NoticeForm,
): {notice: NewNotice} | {refusal: string} {
  const key = companyKey.trim()
  const title = form.title.trim()
  if (!key || !title) return {refusal: 'Escriba un título para el aviso'}

  const publishAt = form.isScheduled ? buildLocalIsoDatetime(form.publishDate, form.publishTime) : null
  if (form.isScheduled && !publishAt) {
    return {refusal: 'Indique fecha (AAAA-MM-DD) y hora (HH:MM) de publicación válidas'}
  }
  const expiresAt = form.expiresEnabled ? buildLocalIsoDatetime(form.expiresDate, form.expiresTime) : null
  if (form.expiresEnabled && !expiresAt) {
    return {refusal: 'Indique fecha y hora de fin de vigencia válidas'}
  }
  const imageUrl = pickNotificationImageUrl(form.imageUrl)
  if (form.imageUrl.trim() && !imageUrl) {
    return {refusal: 'La imagen es demasiado grande. Use una más pequeña o pegue una URL https.'}
  }
  const notice = {
    companyKey: key,
    title,
    notificationType: form.notificationType,
    body: form.body.trim() || null,
    imageUrl: imageUrl || null,
    linkUrl: form.linkUrl.trim() || null,
    linkLabel: form.linkLabel.trim() || null,
    usuarioCi: form.usuarioCi.trim() || null,
    publishAt,
    expiresAt,
  }
  return {notice}
}

/**
 * What whoever sent it is told. Without a time an end is at the day's beginning: that may have passed. The times are read by
 * the server's clock, which may stand in another zone: where its status is known, that counts.
 */
export function describePublication(
  {publishAt, expiresAt}: NewNotice,
  scheduleStatus?: string | null,
): string {
  const status = scheduleStatus?.toLowerCase()
  if (publishAt && status === 'active' && new Date(publishAt) > new Date()) {
    return 'Aviso publicado: los clientes ya lo ven en la campanita de la app TV, porque en el reloj del servidor ya pasó la hora indicada. Si todavía no debe verse, elimínelo y prográmelo para más tarde.'
  }
  const outcome = publishAt ? 'Aviso programado' : 'Aviso publicado'
  const isOver = (time: string | number) => !!expiresAt && new Date(expiresAt) <= new Date(time)
  const isExpired = status ? status === 'expired' : isOver(Date.now())
  if (isExpired || (publishAt && isOver(publishAt))) {
    return `${outcome}, pero los clientes no lo verán: su fin ya pasó o es anterior a la publicación.`
  }
  return publishAt
    ? `${outcome}. Aparecerá en la campanita de la app TV a la hora indicada.`
    : `${outcome}. Los clientes lo verán en la campanita de notificaciones de la app TV.`
}
