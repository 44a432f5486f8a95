import {Pressable, StyleSheet, Text, View} from 'react-native'
import {HelpButton} from '../../ui/HelpButton'
import {useI18n} from '../../ui/LanguageProvider'
import {listSubTabs, type PersonalizationSubTab} from './subTabs'

type PersonalizacionSubNavProps = {
  active: string
  onChange: (key: PersonalizationSubTab) => void
  hasLoginMode: boolean
}

export function PersonalizacionSubNav({active, onChange, hasLoginMode}: PersonalizacionSubNavProps) {
  const {t} = useI18n()
  return (
    <View style={styles.nav}>
      <View style={styles.help}>
        <HelpButton
          title="Personalización"
          label="Ayuda de personalización"
          text="Elija el módulo a configurar. App, categorías y mensajes se guardan con «Guardar personalización»; las portadas de canales tienen su propio botón Guardar."
        />
      </View>
      <View role="tablist" style={styles.chips}>
        {listSubTabs(hasLoginMode).map(({key, icon, label}) => {
          const isActive = key === active
          return (
            <Pressable
              key={key}
              role="tab"
              aria-selected={isActive}
              onPress={() => onChange(key)}
              style={[styles.chip, isActive && styles.activeChip]}
            >
              <Text style={[styles.text, isActive && styles.activeText]}>{`${icon} ${t(label)}`}</Text>
            </Pressable>
          )
        })}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  nav: {marginBottom: 16, gap: 8},
  help: {alignItems: 'flex-end'},
  chips: {flexDirection: 'row', flexWrap: 'wrap', gap: 8},
  chip: {
    minHeight: 40,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: '#d1d5db',
    backgroundColor: '#FFFFFF',
  },
  activeChip: {borderColor: '#2563eb', backgroundColor: '#eff6ff'},
  text: {color: '#475569', fontSize: 13, fontWeight: '600'},
  activeText: {color: '#1d4ed8'},
})
