import {StyleSheet, Text, View} from 'react-native'
import {MotionView} from '../../platform/MotionView'
import {formatScreenDeviceSummary} from '../../session/tvDevice'
import type {TvScreenDevice} from '../../session/tvLinkedScreens'
import {Icon} from '../../ui/Icon'
import {useI18n} from '../../ui/LanguageProvider'
import {useClock} from '../../ui/useClock'
import {TvSettingsActionButton} from '../menu/settingsControls'
import {MUTED, useMenuLook} from '../menu/useMenuLook'
import {describeLastSeen} from './describeLastSeen'

type DeviceRowProps = {
  device: TvScreenDevice
  isCurrent: boolean
  canUnlink: boolean
  unlinking: boolean
  onUnlink: () => void
}

export function DeviceRow({device, isCurrent, canUnlink, unlinking, onUnlink}: DeviceRowProps) {
  const {t} = useI18n()
  const {scale, inset, tint} = useMenuLook()
  const lastSeen = describeLastSeen(device.lastSeenAt, useClock(60_000), t)
  const details = [formatScreenDeviceSummary(device.deviceType), lastSeen].filter(Boolean).join(' · ')
  return (
    <View
      style={[
        styles.row,
        {gap: scale(12), padding: scale(12), paddingHorizontal: inset(12), borderRadius: scale(12)},
        device.active && styles.active,
        isCurrent && styles.current,
      ]}
    >
      <Icon
        name={pickDeviceIcon(device.deviceType)}
        size={scale(20)}
        color={device.active ? '#86efac' : '#64748b'}
      />
      <View style={[styles.texts, {flexBasis: scale(170)}]}>
        <View style={[styles.line, {gap: scale(8)}]}>
          <View style={[styles.nameLine, {gap: scale(8)}]}>
            <ActiveDot active={device.active} />
            <Text numberOfLines={1} style={[styles.name, {color: tint, fontSize: scale(14)}]}>
              {device.deviceLabel || t('tv.screens.unnamedDevice')}
            </Text>
          </View>
          {isCurrent && (
            <Text style={[styles.badge, {fontSize: scale(11), paddingHorizontal: scale(8)}]}>
              {t('tv.screens.thisDevice')}
            </Text>
          )}
        </View>
        {details ? (
          <Text numberOfLines={1} style={[styles.muted, {fontSize: scale(12)}]}>
            {details}
          </Text>
        ) : null}
      </View>
      {canUnlink && (
        <TvSettingsActionButton
          tone="danger"
          label={t('tv.screens.unlink')}
          accessibilityLabel={t('tv.screens.unlinkDevice')}
          loading={unlinking}
          onPress={onUnlink}
          style={styles.unlink}
        />
      )}
    </View>
  )
}

function ActiveDot({active}: {active: boolean}) {
  const {scale} = useMenuLook()
  const dot = {width: scale(8), height: scale(8), borderRadius: scale(4)}
  if (!active) return <View style={[dot, {backgroundColor: '#64748b'}]} />
  return (
    <MotionView
      poses={[{opacity: 0.45}, {opacity: 1}, {opacity: 0.45}]}
      durationMs={1800}
      easing="sine"
      repeats
      style={[dot, {backgroundColor: '#22c55e'}]}
    />
  )
}

/** A television's type also names its system, so it is looked for first. */
function pickDeviceIcon(deviceType: unknown): string {
  const type = String(deviceType ?? '').toLowerCase()
  if (type.includes('tv')) return 'tv-outline'
  if (/ios|iphone|ipad|android/.test(type)) return 'phone-portrait-outline'
  return /safari|firefox|chrome|edge/.test(type) ? 'globe-outline' : 'desktop-outline'
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    borderWidth: 1,
    borderColor: 'transparent',
    backgroundColor: 'rgba(255, 255, 255, 0.03)',
  },
  active: {backgroundColor: 'rgba(255, 255, 255, 0.08)'},
  current: {borderColor: 'rgba(59, 130, 246, 0.7)'},
  texts: {flexGrow: 1, flexShrink: 1, minWidth: 0, gap: 3},
  line: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center'},
  nameLine: {flexShrink: 1, flexDirection: 'row', alignItems: 'center'},
  name: {flexShrink: 1, fontWeight: '700'},
  badge: {
    paddingVertical: 2,
    borderRadius: 999,
    backgroundColor: 'rgba(59, 130, 246, 0.22)',
    color: '#bfdbfe',
    fontWeight: '700',
    overflow: 'hidden',
  },
  muted: {color: MUTED},
  // Devices take the basis of a row's only flexible child for 0: both must be able to shrink.
  unlink: {flexShrink: 1, alignSelf: 'center', marginLeft: 'auto'},
})
