import {ActivityIndicator, Image, Pressable, StyleSheet, Text, View} from 'react-native'
import {API_BASE} from '../../config/appEnvironment'
import {
  clientVisibilityHint,
  IN_APP_NOTIFICATION_TYPES,
  scheduleStatusLabel,
} from '../../theme/notificationForm'
import {resolveNotificationImageUri} from '../../theme/notificationImage'
import {formatPanelDatetime} from '../../ui/console/formatPanelDatetime'
import type {InAppNotification} from './noticeOperations'

type NoticeCardProps = {notice: InAppNotification; isRemoving: boolean; onRemove: () => void}

export function NoticeCard({notice, isRemoving, onRemove}: NoticeCardProps) {
  const uri = resolveNotificationImageUri(notice.imageUrl, API_BASE)
  const status = scheduleStatusLabel(notice.scheduleStatus)
  const color = statusColors[status] ?? statusColors.Activo
  const link = notice.linkLabel || notice.linkUrl
  return (
    <View role="article" aria-label={notice.title} style={styles.card}>
      {!!uri && <Image source={{uri}} resizeMode="cover" aria-hidden style={styles.picture} />}
      <View style={styles.head}>
        <Text style={styles.title}>{notice.title}</Text>
        <Text style={[styles.badge, color]}>{status}</Text>
      </View>
      <Text style={styles.muted}>{clientVisibilityHint(notice)}</Text>
      {!!notice.body && (
        <Text numberOfLines={3} style={styles.body}>
          {notice.body}
        </Text>
      )}
      {!!notice.linkUrl && (
        <Text numberOfLines={1} style={styles.link}>
          Enlace: {link}
        </Text>
      )}
      <Text style={styles.muted}>{describeNotice(notice)}</Text>
      <Pressable
        role="button"
        aria-label={`Eliminar aviso: ${notice.title}`}
        disabled={isRemoving}
        onPress={onRemove}
        style={({pressed}) => [styles.remove, (pressed || isRemoving) && styles.dimmed]}
      >
        {isRemoving ? (
          <ActivityIndicator size="small" color="#b91c1c" />
        ) : (
          <Text style={styles.removeText}>Eliminar aviso</Text>
        )}
      </Pressable>
    </View>
  )
}

function describeNotice({notificationType, usuarioCi, publishAt, expiresAt}: InAppNotification): string {
  const type = IN_APP_NOTIFICATION_TYPES.find(({value}) => value === notificationType)?.label
  return [
    type ?? notificationType,
    usuarioCi ? `Usuario ${usuarioCi}` : 'Todos los clientes',
    publishAt && `Publicar: ${formatPanelDatetime(publishAt)}`,
    expiresAt && `Fin: ${formatPanelDatetime(expiresAt)}`,
  ]
    .filter(Boolean)
    .join(' · ')
}

const statusColors: Record<string, {color: string; backgroundColor: string}> = {
  Programado: {color: '#92400e', backgroundColor: '#fef3c7'},
  Caducado: {color: '#475569', backgroundColor: '#e2e8f0'},
  Activo: {color: '#166534', backgroundColor: '#dcfce7'},
}

const styles = StyleSheet.create({
  card: {
    gap: 6,
    marginBottom: 12,
    padding: 14,
    borderRadius: 10,
    borderWidth: 1,
    borderColor: '#d7dee8',
    backgroundColor: '#FFFFFF',
  },
  picture: {width: '100%', height: 140, marginBottom: 6, borderRadius: 8, backgroundColor: '#e2e8f0'},
  head: {flexDirection: 'row', alignItems: 'flex-start', gap: 10},
  title: {flex: 1, color: '#0f172a', fontSize: 15, lineHeight: 21, fontWeight: '700'},
  badge: {
    overflow: 'hidden',
    paddingHorizontal: 10,
    paddingVertical: 3,
    borderRadius: 999,
    fontSize: 12,
    fontWeight: '700',
  },
  muted: {color: '#64748b', fontSize: 12, lineHeight: 18},
  body: {color: '#334155', fontSize: 14, lineHeight: 20},
  link: {color: '#1d4ed8', fontSize: 13},
  remove: {
    alignSelf: 'flex-start',
    minWidth: 130,
    minHeight: 40,
    alignItems: 'center',
    justifyContent: 'center',
    marginTop: 4,
    paddingHorizontal: 12,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: '#fecaca',
    backgroundColor: '#fef2f2',
  },
  removeText: {color: '#b91c1c', fontSize: 13, fontWeight: '700'},
  dimmed: {opacity: 0.6},
})
