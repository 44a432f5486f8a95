import {useState} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {usePanelStyles} from '../panelContext'
import {MaintenanceEditor, type MaintenanceEditorProps} from './MaintenanceEditor'
import {NoticesEditor} from './NoticesEditor'
import {useNoticeDraft} from './useNoticeDraft'

const tabs = [
  {key: 'mantenimiento', label: 'Mantenimiento'},
  {key: 'avisos', label: 'Avisos en la app'},
]

/** What a company's viewers are told: by its panel, or by the platform's operator. */
export function PanelNotificationsSection(props: MaintenanceEditorProps) {
  const [open, setOpen] = useState('mantenimiento')
  // Here, since the tab's content goes with a look at the other one.
  const draft = useNoticeDraft(props.companyKey)
  const look = usePanelStyles()
  return (
    <View>
      <View role="tablist" style={styles.tabs}>
        {tabs.map(({key, label}) => {
          const isOpen = key === open
          return (
            <Pressable
              key={key}
              role="tab"
              aria-selected={isOpen}
              onPress={() => setOpen(key)}
              style={[look.personalizacionSubNavChip, isOpen && look.personalizacionSubNavChipActive]}
            >
              <Text
                style={[
                  look.personalizacionSubNavChipText,
                  isOpen && look.personalizacionSubNavChipTextActive,
                ]}
              >
                {label}
              </Text>
            </Pressable>
          )
        })}
      </View>
      {open === 'avisos' ? (
        <NoticesEditor companyKey={props.companyKey} draft={draft} />
      ) : (
        <MaintenanceEditor {...props} />
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  tabs: {flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginBottom: 16},
})
