import {Pressable, StyleSheet, Text, View} from 'react-native'
import {FormRows} from '../../ui/form/FormRows'
import {styles as look} from '../developerTheme'
import type {FieldGroup} from './companyForm.types'

type FieldGroupsProps<Values extends object> = {
  groups: readonly FieldGroup<Values>[]
  values: Values
  onChange: (change: Partial<Values>) => void
}

export function FieldGroups<Values extends object>({groups, values, onChange}: FieldGroupsProps<Values>) {
  return (
    <View style={styles.groups}>
      {groups.map(({heading, hint, link, fields}) => (
        <View key={heading} style={styles.group}>
          <Text role="heading" style={look.groupHeading}>
            {heading}
          </Text>
          {hint && <Text style={look.hintMuted}>{hint}</Text>}
          {link && (
            <Pressable role="button" onPress={() => onChange(link.sets)} style={look.quickLinkBtn}>
              <Text style={look.quickLinkText}>{link.label}</Text>
            </Pressable>
          )}
          <FormRows fields={fields} values={values} onChange={onChange} />
        </View>
      ))}
    </View>
  )
}

const styles = StyleSheet.create({groups: {gap: 28}, group: {gap: 14}})
