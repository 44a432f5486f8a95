/*
 * Draws the pages of personalization as a row of tabs with a help button above it. It holds no
 * choice of its own: the parent passes the active key, a press only reports the key pressed, and
 * the mark moves when the parent passes the new one back.
 */
import {Pressable, Text, View} from 'react-native'
import {useOfficeI18n} from '../../ui/console/useOfficeI18n'
import {HelpButton} from '../../ui/HelpButton'
import {usePanelStyles} from '../panelContext'
import type {PersonalizationSubTab, SubTab} from './subTabs'

type PersonalizacionSubNavProps = {
  tabs: readonly SubTab[]
  active: PersonalizationSubTab
  onChange: (key: PersonalizationSubTab) => void
}

/**
 * The labels go through t when drawn, so the tabs carry text to be translated and follow the
 * language of the console.
 */
export function PersonalizacionSubNav({tabs, active, onChange}: PersonalizacionSubNavProps) {
  const {t} = useOfficeI18n()
  const styles = usePanelStyles()
  return (
    <View style={styles.personalizacionSubNavWrap}>
      <View style={{alignItems: 'flex-end', marginBottom: 8}}>
        <HelpButton
          title="Personalización"
          label="Ayuda de personalización"
          text="Elija el módulo a configurar. App, categorías y mensajes se guardan con «Guardar personalización»; las portadas de canales tienen su propio botón Guardar."
        />
      </View>
      <View role="tablist" style={styles.personalizacionSubNavRow}>
        {tabs.map(({key, icon, label}) => {
          // One comparison serves the accessible state and both styles. A key that is absent from
          // tabs leaves none marked.
          const isActive = key === active
          return (
            <Pressable
              key={key}
              role="tab"
              aria-selected={isActive}
              onPress={() => onChange(key)}
              style={[styles.personalizacionSubNavChip, isActive && styles.personalizacionSubNavChipActive]}
            >
              <Text
                style={[
                  styles.personalizacionSubNavChipText,
                  isActive && styles.personalizacionSubNavChipTextActive,
                ]}
              >{`${icon} ${t(label)}`}</Text>
            </Pressable>
          )
        })}
      </View>
    </View>
  )
}
