/*
 * Draws one card for a linked screen: a header with its icon, name and device count, a delete
 * button where the viewer may remove things, and one row per device below. The card keeps no state
 * and starts no request. Presses go up through the two callbacks with the whole screen or device
 * object, and a running removal comes back down as a device id to compare with. Sizes and the
 * name's tint come from useMenuLook, while the lit look follows the screen's count of active
 * devices.
 */
import {StyleSheet, Text, View} from 'react-native'
import type {TvLinkedScreen, TvScreenDevice} from '../../session/tvLinkedScreens'
import {AnimatedEntrance} from '../../ui/AnimatedEntrance'
import {Icon} from '../../ui/Icon'
import {useI18n} from '../../ui/LanguageProvider'
import {TvButton} from '../../ui/TvButton'
import {MUTED, useMenuLook} from '../menu/useMenuLook'
import {DeviceRow} from './DeviceRow'

type ScreenCardProps = {
  screen: TvLinkedScreen
  index: number
  /**
   * An empty string means the id isn't known: no row is marked as current then, not even one whose
   * own id is empty.
   */
  currentDeviceId: string
  /**
   * Decides on the header's delete button here and is passed on to the device rows as it is.
   */
  canUnlink: boolean
  /**
   * The row whose deviceId equals this is drawn as being unlinked.
   */
  unlinkingDeviceId: string
  onUnlinkDevice: (device: TvScreenDevice) => void
  onDeleteScreen: (screen: TvLinkedScreen) => void
}

/** One screen of the account with the devices seen on it. */
export function ScreenCard({screen, index, currentDeviceId, canUnlink, ...props}: ScreenCardProps) {
  const {t} = useI18n()
  const {scale, inset, tint} = useMenuLook()
  // The list may be missing from a screen. An empty one gives the "no devices" text and draws no
  // rows, so nothing below has to ask again.
  const devices = screen.devices ?? []
  // A missing count becomes NaN, and NaN > 0 is false, so the card stays unlit. A count that
  // arrives as the text '2' still lights it.
  const isActive = Number(screen.activeDevices) > 0
  return (
    <AnimatedEntrance index={index} step={70} duration={320} distance={16} maxStagger={8}>
      <View
        style={[
          styles.card,
          {gap: scale(12), padding: scale(16), paddingHorizontal: inset(16), borderRadius: scale(14)},
          isActive && styles.active,
        ]}
      >
        <View style={[styles.header, {gap: inset(12)}]}>
          <View
            style={[styles.icon, {padding: scale(8), borderRadius: scale(10)}, isActive && styles.activeIcon]}
          >
            <Icon name="tv-outline" size={scale(20)} color={isActive ? '#86efac' : '#64748b'} />
          </View>
          <View style={styles.texts}>
            <Text numberOfLines={1} style={[styles.name, {color: tint, fontSize: scale(16)}]}>
              {screen.nombrePantalla || t('tv.screens.unnamed')}
            </Text>
            <Text style={[styles.muted, {fontSize: scale(13)}]}>
              {devices.length > 0
                ? t('tv.screens.devicesCount', {count: devices.length})
                : t('tv.screens.noDevices')}
            </Text>
          </View>
          {canUnlink && (
            <TvButton
              accessibilityLabel={t('tv.screens.deleteScreen')}
              onPress={() => props.onDeleteScreen(screen)}
              style={{padding: scale(10), borderRadius: scale(12)}}
            >
              <Icon name="trash-outline" size={scale(20)} color="#fca5a5" />
            </TvButton>
          )}
        </View>
        {devices.map(device => (
          <DeviceRow
            key={`${device.deviceId}|${device.id}`}
            device={device}
            isCurrent={currentDeviceId !== '' && device.deviceId === currentDeviceId}
            canUnlink={canUnlink}
            unlinking={props.unlinkingDeviceId === device.deviceId}
            onUnlink={() => props.onUnlinkDevice(device)}
          />
        ))}
      </View>
    </AnimatedEntrance>
  )
}

/**
 * The active styles stand after the plain ones in their arrays, so they replace the colours and
 * leave the border width alone. In texts, flex with minWidth 0 lets a long name be cut to its one
 * line instead of pushing the delete button out.
 */
const styles = StyleSheet.create({
  card: {
    borderWidth: 1,
    borderColor: 'rgba(255, 255, 255, 0.08)',
    backgroundColor: 'rgba(255, 255, 255, 0.02)',
  },
  active: {borderColor: 'rgba(59, 130, 246, 0.6)', backgroundColor: 'rgba(255, 255, 255, 0.06)'},
  header: {flexDirection: 'row', alignItems: 'center'},
  icon: {backgroundColor: 'rgba(255, 255, 255, 0.05)'},
  activeIcon: {backgroundColor: 'rgba(34, 197, 94, 0.16)'},
  texts: {flex: 1, minWidth: 0, gap: 2},
  name: {fontWeight: '700'},
  muted: {color: MUTED},
})
