/*
 * Draws one channel with its logo and the means to change it. The row stores nothing: typing an
 * address, picking a picture and removing the logo all report through `onLogoChange`, and the
 * parent's draft comes back as `draftLogo`. The draft takes precedence over the channel's own logo
 * in the preview, the text field and the hint alike.
 */
import {Image, Pressable, StyleSheet, Text, View} from 'react-native'
import {proxyCatalogImageUrl} from '../../catalog/catalogImageUrls'
import {API_BASE} from '../../config/appEnvironment'
import type {CatalogChannel} from '../../theme/catalogTypes'
import {AppTextInput} from '../../ui/AppTextInput'
import {FieldNote} from '../../ui/form/FieldNote'
import type {PictureRule} from '../../ui/form/formField.types'
import {PictureButton} from '../../ui/form/PictureButton'
import {isEmbeddedPanelLogoUrl, panelLogoEmbeddedHint, panelLogoTextInputValue} from '../look/panelLogo'
import {readOwnLogo} from './logoEdits'

/**
 * A square of at most 128, twice the 64 at which the preview draws it.
 */
const logoRule: PictureRule = {longestSide: 128, aspect: [1, 1]}

type ChannelLogoRowProps = {
  channel: CatalogChannel
  /** What was chosen and isn't saved yet; empty for none. */
  draftLogo?: string
  /**
   * Gets an empty string when the logo is removed.
   */
  onLogoChange: (logo: string) => void
}

export function ChannelLogoRow({channel, draftLogo, onLogoChange}: ChannelLogoRowProps) {
  // `??` and not `||`: an empty draft means the logo was taken away and must not bring the
  // channel's own one back. Only a draft that is undefined falls through to it.
  const logo = draftLogo ?? readOwnLogo(channel)
  // An embedded picture is its own source, while other logos go through the image proxy. The
  // result is also the key of the `Image`, so a changed address mounts a new one instead of
  // reusing the old.
  const uri = isEmbeddedPanelLogoUrl(logo) ? logo : proxyCatalogImageUrl(logo, API_BASE)
  // Also names the group, the field and the remove button for screen readers, so a blank name
  // can't leave them without a label.
  const name = channel.name?.trim() || 'Canal'
  return (
    <View role="group" aria-label={name} style={styles.row}>
      <View style={styles.frame}>
        {uri ? (
          <Image key={uri} source={{uri}} resizeMode="contain" aria-hidden style={styles.picture} />
        ) : (
          <Text style={styles.none}>Sin logo</Text>
        )}
      </View>
      <View style={styles.names}>
        <Text numberOfLines={2} style={styles.name}>
          {name}
        </Text>
        {!!channel.groupTitle && (
          <Text numberOfLines={1} style={styles.group}>
            {channel.groupTitle}
          </Text>
        )}
      </View>
      <View style={styles.editor}>
        <AppTextInput
          aria-label={`Logo de ${name}`}
          value={panelLogoTextInputValue(logo)}
          onChangeText={onLogoChange}
          placeholder="https://… o cargar imagen"
          autoCapitalize="none"
          autoCorrect={false}
        />
        <FieldNote text={panelLogoEmbeddedHint(logo, 'Guardar portadas')} />
        <View style={styles.buttons}>
          <PictureButton label="Subir portada" rule={logoRule} onPick={onLogoChange} />
          {!!logo && (
            <Pressable
              role="button"
              aria-label={`Quitar logo de ${name}`}
              hitSlop={4}
              onPress={() => onLogoChange('')}
              style={styles.remove}
            >
              <Text style={styles.removeText}>Quitar</Text>
            </Pressable>
          )}
        </View>
      </View>
    </View>
  )
}

/**
 * Frame, names and editor need 72, 140 and 260 plus two gaps of 12 and the padding, 520 in all; in
 * a narrower row the editor wraps below. Spare width is split one to three: a row of 600 has 80
 * left, which makes the names 160 and the editor 320.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 12,
    padding: 12,
    borderBottomWidth: 1,
    borderBottomColor: '#eef2f7',
  },
  frame: {
    width: 72,
    height: 72,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    borderWidth: 1,
    borderColor: '#d7dee8',
    backgroundColor: '#f1f5f9',
  },
  picture: {width: 64, height: 64},
  none: {color: '#64748b', fontSize: 12},
  names: {flexGrow: 1, flexShrink: 1, flexBasis: 140},
  name: {color: '#0f172a', fontSize: 14, lineHeight: 19, fontWeight: '700'},
  group: {marginTop: 2, color: '#64748b', fontSize: 12},
  editor: {flexGrow: 3, flexShrink: 1, flexBasis: 260, gap: 6},
  buttons: {flexDirection: 'row', alignItems: 'center', gap: 14},
  remove: {minHeight: 40, justifyContent: 'center'},
  removeText: {color: '#b91c1c', fontSize: 13, fontWeight: '700'},
})
