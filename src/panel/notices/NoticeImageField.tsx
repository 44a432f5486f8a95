import {Image, StyleSheet, Text, View} from 'react-native'
import {API_BASE} from '../../config/appEnvironment'
import {
  isNotificationDataImageUrl,
  NOTIFICATION_INLINE_IMAGE_LIMIT,
  resolveNotificationImageUri,
} from '../../theme/notificationImage'
import {AppTextInput} from '../../ui/AppTextInput'
import {CustomButton} from '../../ui/CustomButton'
import {FieldLabel} from '../../ui/FieldLabel'
import {FieldNote} from '../../ui/form/FieldNote'
import type {PictureRule} from '../../ui/form/formField.types'
import {PictureButton} from '../../ui/form/PictureButton'

const banner: PictureRule = {
  format: 'jpeg',
  longestSide: 960,
  maxLength: NOTIFICATION_INLINE_IMAGE_LIMIT,
  aspect: [16, 9],
}

const urlLabel = 'O pegue URL pública (https)'

export function NoticeImageField({value, onChange}: {value: string; onChange: (value: string) => void}) {
  const uri = resolveNotificationImageUri(value, API_BASE)
  const isEmbedded = isNotificationDataImageUrl(value)
  return (
    <View style={styles.field}>
      {uri ? (
        <View>
          <Image
            key={uri}
            source={{uri}}
            resizeMode="contain"
            role="img"
            aria-label="Imagen del aviso"
            style={styles.picture}
          />
          <FieldNote text={isEmbedded ? 'Imagen cargada desde archivo' : 'Vista previa del banner'} />
        </View>
      ) : (
        <View style={styles.empty}>
          <Text style={styles.emptyText}>Sin imagen — formato recomendado 16:9</Text>
        </View>
      )}
      <View style={styles.buttons}>
        <PictureButton
          rule={banner}
          label={uri ? 'Cambiar imagen' : 'Subir imagen del aviso'}
          onPick={onChange}
        />
        {!!uri && <CustomButton title="Quitar imagen" variant="danger" onPress={() => onChange('')} />}
      </View>
      {!isEmbedded && (
        <View>
          <FieldLabel text={urlLabel} />
          <AppTextInput
            aria-label={urlLabel}
            value={value}
            onChangeText={onChange}
            autoCapitalize="none"
            autoCorrect={false}
            keyboardType="url"
            placeholder="https://ejemplo.com/banner-promo.jpg"
          />
        </View>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  field: {gap: 12},
  picture: {width: '100%', maxWidth: 480, height: 200, borderRadius: 8, backgroundColor: '#e2e8f0'},
  empty: {
    width: '100%',
    maxWidth: 480,
    minHeight: 96,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 16,
    borderRadius: 8,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: '#94a3b8',
    backgroundColor: '#f8fafc',
  },
  emptyText: {color: '#64748b', fontSize: 13, textAlign: 'center'},
  buttons: {flexDirection: 'row', flexWrap: 'wrap', gap: 8},
})
