import {Pressable, StyleSheet, Text, View} from 'react-native'
import {FormRows} from '../../ui/form/FormRows'
import type {FormField} from '../../ui/form/formField.types'
import {developerSurfaceSoft, developerTheme, styles} from '../developerTheme'
import type {ClientRecordPlatform} from './newCompany'

const fields: readonly FormField<ClientRecordPlatform>[] = [
  {name: 'name', label: 'Nombre de la plataforma', placeholder: 'Ej. Quennor, CRM interno…'},
  {
    name: 'apiBaseUrl',
    label: 'URL base de la API',
    placeholder: 'https://api.plataforma.com/v1',
    capitals: 'none',
  },
]

type PlatformCardsProps = {
  platforms: readonly ClientRecordPlatform[]
  onChange: (platforms: ClientRecordPlatform[]) => void
}

/** The platforms that a new company's customers come from. */
export function PlatformCards({platforms, onChange}: PlatformCardsProps) {
  const add = () => onChange([...platforms, {id: `p_${Date.now()}`, name: '', apiBaseUrl: ''}])
  return (
    <View style={{gap: 14, marginTop: 28}}>
      <Text role="heading" style={styles.groupHeading}>
        Plataformas (API)
      </Text>
      <Text style={styles.hintMuted}>
        Añada cada plataforma (por ejemplo Quennor u otro proveedor): nombre para identificarla y URL base de
        la API donde se enviarán o consultarán los registros.
      </Text>
      {platforms.map((platform, index) => (
        <View key={platform.id} style={[developerSurfaceSoft, styles.compactCard]}>
          <View style={own.head}>
            <Text style={styles.statsTitle}>Plataforma {index + 1}</Text>
            <Pressable
              role="button"
              aria-label={`Quitar plataforma ${index + 1}`}
              hitSlop={10}
              onPress={() => onChange(platforms.filter(({id}) => id !== platform.id))}
            >
              <Text style={own.remove}>Quitar</Text>
            </Pressable>
          </View>
          <FormRows
            fields={fields}
            values={platform}
            onChange={changed =>
              onChange(platforms.map(entry => (entry.id === platform.id ? {...entry, ...changed} : entry)))
            }
          />
        </View>
      ))}
      <Pressable role="button" onPress={add} style={styles.quickLinkBtn}>
        <Text style={styles.quickLinkText}>Agregar plataforma</Text>
      </Pressable>
    </View>
  )
}

const own = StyleSheet.create({
  head: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between'},
  remove: {color: developerTheme.danger, fontSize: 13, fontWeight: '700'},
})
