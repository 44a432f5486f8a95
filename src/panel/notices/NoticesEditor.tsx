import {ActivityIndicator, ScrollView, StyleSheet, Text, View} from 'react-native'
import {IN_APP_NOTIFICATION_TYPES} from '../../theme/notificationForm'
import {askFirst} from '../../ui/askFirst'
import {CustomButton} from '../../ui/CustomButton'
import {useServerChange, useTellUser} from '../../ui/console/serverData'
import {useTellFailure} from '../../ui/console/useTellFailure'
import {FormRows} from '../../ui/form/FormRows'
import type {FormField} from '../../ui/form/formField.types'
import {HelpButton} from '../../ui/HelpButton'
import {PanelCard} from '../PanelCard'
import {FoldSection} from '../personalization/FoldSection'
import {NoticeCard} from './NoticeCard'
import {NoticeImageField} from './NoticeImageField'
import {type NoticeForm, timingFields} from './noticeForm'
import {deleteAdminInAppNotification, type InAppNotification} from './noticeOperations'
import {type NoticeDraft, usePublishedNotices} from './useNoticeDraft'

const UNREADABLE = 'No se pudieron cargar los avisos'

const textFields: readonly FormField<NoticeForm>[] = [
  {name: 'notificationType', kind: 'chips', label: 'Tipo de aviso', options: IN_APP_NOTIFICATION_TYPES},
  {
    name: 'title',
    label: 'Título',
    isRequired: true,
    placeholder: 'Ej. 30% de descuento este fin de semana',
  },
  {
    name: 'body',
    kind: 'longText',
    label: 'Mensaje (opcional)',
    placeholder: 'Texto que verá el cliente en la lista de notificaciones…',
  },
]

const targetFields: readonly FormField<NoticeForm>[] = [
  {
    name: 'linkUrl',
    label: 'Enlace (URL, opcional)',
    placeholder: 'https://ejemplo.com/oferta',
    capitals: 'none',
  },
  {name: 'linkLabel', label: 'Texto del botón de enlace (opcional)', placeholder: 'Ver oferta'},
  {
    name: 'usuarioCi',
    label: 'Destinatario (cédula, opcional)',
    placeholder: 'Vacío = todos los clientes de la empresa',
    capitals: 'characters',
  },
  ...timingFields,
]

/** Writes the notices that viewers find under the bell. */
export function NoticesEditor({companyKey, draft}: {companyKey: string; draft: NoticeDraft}) {
  const {form, change, clear, publish, isPublishing} = draft
  const idleTitle = form.isScheduled ? 'Programar aviso' : 'Publicar en campanita'

  return (
    <PanelCard
      title="Avisos en la campanita (app TV)"
      help="Los clientes ven estos mensajes al pulsar la campanita en la barra superior. Puede incluir imagen promocional, enlace y programar fecha de envío."
    >
      <View style={styles.form}>
        <FormRows fields={textFields} values={form} onChange={change} />
        <FoldSection
          title="Imagen del aviso (banner / promo)"
          help="Suba un cartel o banner promocional. El cliente lo verá en la campanita de la app TV (no use el logo de la empresa aquí)."
        >
          <NoticeImageField value={form.imageUrl} onChange={imageUrl => change({imageUrl})} />
        </FoldSection>
        <FormRows fields={targetFields} values={form} onChange={change} />
        <View style={styles.buttons}>
          <CustomButton
            variant="green"
            title={isPublishing ? 'Publicando…' : idleTitle}
            disabled={isPublishing}
            onPress={publish}
          />
          {isPublishing && <ActivityIndicator color="#1B8E5A" />}
          {!!(form.title || form.body || form.imageUrl) && (
            <CustomButton
              title="Limpiar formulario"
              disabled={isPublishing}
              onPress={clear}
              style={styles.clear}
            />
          )}
        </View>
      </View>
      <PublishedNotices companyKey={companyKey} />
    </PanelCard>
  )
}

function PublishedNotices({companyKey}: {companyKey: string}) {
  const key = companyKey.trim()
  const notices = usePublishedNotices(companyKey)
  const {isFetching} = notices
  useTellFailure(notices, 'adminInAppNotifications', UNREADABLE)
  const {tell, tellFailure} = useTellUser()

  const removal = useServerChange(key, (id: string) => deleteAdminInAppNotification(id, key), ['notices'])
  const remove = async (id: string) => {
    try {
      await removal.send(id)
      tell('Eliminado', 'El aviso ya no se mostrará a los clientes.')
    } catch (failure) {
      tellFailure('deleteInAppNotification', failure, 'No se pudo eliminar')
    }
  }
  const ask = ({id, title}: InAppNotification) =>
    askFirst(
      'Eliminar aviso',
      `¿Dejar de mostrar «${title.trim() || 'este aviso'}» a los clientes? Desaparecerá de la campanita de la app TV.`,
      'Eliminar',
      () => void remove(id),
    )

  return (
    <View style={styles.published}>
      <View style={styles.heading}>
        <Text role="heading" style={styles.headingText}>
          Avisos publicados
        </Text>
        <HelpButton
          title="Avisos publicados"
          text="Los avisos activos aparecen en la campanita de la app TV. Puede eliminarlos cuando ya no apliquen."
        />
      </View>
      {isFetching && (
        <View style={styles.loading}>
          <ActivityIndicator size="small" color="#64748b" />
          <Text style={styles.muted}>Cargando avisos…</Text>
        </View>
      )}
      {notices.isError && !isFetching && (
        <View style={styles.loading}>
          <Text role="alert" style={styles.failure}>
            {UNREADABLE}.
          </Text>
          <CustomButton title="Reintentar" onPress={() => void notices.refetch()} />
        </View>
      )}
      <ScrollView nestedScrollEnabled style={styles.list}>
        {notices.data?.map(notice => (
          <NoticeCard
            key={notice.id}
            notice={notice}
            isRemoving={removal.isChanging(notice.id)}
            onRemove={() => ask(notice)}
          />
        ))}
        {!notices.data?.length && !isFetching && !notices.isError && (
          <View style={styles.empty}>
            <Text aria-hidden style={styles.bell}>
              🔔
            </Text>
            <Text style={styles.muted}>
              No hay avisos publicados. Complete el formulario y pulse «Publicar en campanita».
            </Text>
          </View>
        )}
      </ScrollView>
    </View>
  )
}

const styles = StyleSheet.create({
  form: {gap: 18},
  buttons: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12},
  clear: {backgroundColor: '#64748b'},
  published: {marginTop: 24, paddingTop: 18, borderTopWidth: 1, borderTopColor: '#e2e8f0'},
  heading: {flexDirection: 'row', alignItems: 'center', gap: 10, marginBottom: 12},
  headingText: {color: '#0f172a', fontSize: 15, fontWeight: '700'},
  loading: {flexDirection: 'row', alignItems: 'center', gap: 8, marginBottom: 12},
  failure: {flexShrink: 1, color: '#b91c1c', fontSize: 14, lineHeight: 20},
  list: {maxHeight: 480},
  empty: {alignItems: 'center', gap: 8, padding: 24},
  bell: {fontSize: 28},
  muted: {color: '#64748b', fontSize: 13, lineHeight: 19, textAlign: 'center'},
})
