import {
  describeDuration,
  describePublication,
  emptyNoticeForm,
  type NoticeForm,
  readNoticeForm,
  timingFields,
} from './noticeForm'

/** As `FormRows` changes the form. */
const type = (form: NoticeForm, name: keyof NoticeForm, value: unknown): NoticeForm => ({
  ...form,
  [name]: value,
  ...timingFields.find(field => field.name === name)?.alsoSets?.(value, form),
})

test('the end of a notice moves with its publication until it is typed', () => {
  let form = type(emptyNoticeForm, 'isScheduled', true)
  form = type(form, 'publishDate', '2026-05-21')
  form = type(form, 'publishTime', '14:30')
  form = type(form, 'duration', '7')
  expect(describeDuration(form)).toBe('Una semana visible · Fin: 2026-05-28 14:30')
  form = type(form, 'publishDate', '2026-05-30')
  expect(form).toMatchObject({expiresDate: '2026-06-06', expiresTime: '14:30'})
  form = type(form, 'duration', 'custom')
  expect(form).toMatchObject({expiresEnabled: true, expiresDate: '', expiresTime: ''})
  form = type(type(form, 'expiresDate', '2026-07-01'), 'publishDate', '2026-06-01')
  expect(form.expiresDate).toBe('2026-07-01')
})

const titled = {...emptyNoticeForm, title: ' Oferta '}
const WHEN = 'Indique fecha (AAAA-MM-DD) y hora (HH:MM) de publicación válidas'

test.each<[string, Partial<NoticeForm>, object]>([
  ['a title is enough', {}, {notice: {title: 'Oferta', body: null, usuarioCi: null, publishAt: null}}],
  ['without a title', {title: ' '}, {refusal: 'Escriba un título para el aviso'}],
  ['planned without a date', {isScheduled: true}, {refusal: WHEN}],
  ['planned for another way of writing', {isScheduled: true, publishDate: '21/05/2026'}, {refusal: WHEN}],
  [
    'planned for a day',
    {isScheduled: true, publishDate: '2026-05-21'},
    {notice: {publishAt: '2026-05-21T00:00:00'}},
  ],
  [
    'an end that is missing',
    {expiresEnabled: true},
    {refusal: 'Indique fecha y hora de fin de vigencia válidas'},
  ],
  [
    'a pasted picture that would go missing',
    {imageUrl: `data:image/png;base64,${'A'.repeat(900_000)}`},
    {refusal: 'La imagen es demasiado grande. Use una más pequeña o pegue una URL https.'},
  ],
])('%s', (_, typed, read) => {
  expect(readNoticeForm(' nubera ', {...titled, ...typed})).toMatchObject(read)
})

test.each([
  ['without an end', {}, 'Aviso publicado. Los clientes lo verán'],
  ['with an end to come', {expiresAt: '2999-05-21T08:30:00'}, 'Aviso publicado. Los clientes lo verán'],
  ['with an end that has passed', {expiresAt: '2020-05-21T00:00:00'}, 'los clientes no lo verán'],
  ['planned', {publishAt: '2999-05-21T00:00:00'}, 'Aviso programado. Aparecerá'],
  [
    'planned for a time after its end',
    {publishAt: '2999-05-21T00:00:00', expiresAt: '2999-05-20T00:00:00'},
    'los clientes no lo verán',
  ],
  ['planned, where the server waits', {publishAt: '2999-05-21T00:00:00'}, 'Aparecerá', 'scheduled'],
  ['planned, where the server’s clock is past it', {publishAt: '2999-05-21T00:00:00'}, 'ya lo ven', 'ACTIVE'],
  ['planned for a time that has passed', {publishAt: '2020-05-21T00:00:00'}, 'Aparecerá', 'active'],
  [
    'with an end that the server’s clock is past',
    {expiresAt: '2999-05-21T08:30:00'},
    'no lo verán',
    'expired',
  ],
  ['with an end to come by the server’s clock', {expiresAt: '2020-05-21T00:00:00'}, 'lo verán en', 'active'],
])('a notice %s is told as what viewers will see of it', (_, times, told, status = '') => {
  expect(describePublication({companyKey: 'nubera', title: 'Oferta', ...times}, status)).toMatch(told)
})
