import {StyleSheet, View} from 'react-native'
import {FieldLabel} from '../FieldLabel'
import {FieldNote} from './FieldNote'
import {FormControl} from './FormControl'
import type {FormField, FormRowsProps} from './formField.types'
import {getFieldError} from './listFormErrors'

/** A form drawn from its table of fields. */
export function FormRows<Values extends object>({
  fields,
  values,
  onChange,
  isDisabled = false,
  showErrors = false,
}: FormRowsProps<Values>) {
  const change = (field: FormField<Values>, value: unknown) =>
    onChange({[field.name]: value, ...field.alsoSets?.(value, values)} as Partial<Values>)

  return (
    <View style={styles.form}>
      {fields
        .filter(field => field.isShown?.(values) ?? true)
        .map(field => (
          <View key={field.name} style={[styles.row, field.isHalf && styles.half]}>
            {!labelsItself.has(field.kind) && <FieldLabel text={field.label} required={field.isRequired} />}
            <FormControl
              field={field}
              value={field.read ? field.read(values) : values[field.name]}
              onChange={value => change(field, value)}
              isDisabled={isDisabled || (field.isDisabled?.(values) ?? false)}
              accent={field.accent?.(values)}
              hint={readHint(field, values)}
            />
            {field.kind !== 'color' && <FieldNote text={readHint(field, values)} />}
            {showErrors && <FieldNote isError text={getFieldError(field, values)} />}
          </View>
        ))}
    </View>
  )
}

const labelsItself = new Set<string | undefined>(['switch', 'color'])

function readHint<Values extends object>({hint}: FormField<Values>, values: Values) {
  return typeof hint === 'function' ? hint(values) : hint
}

const styles = StyleSheet.create({
  form: {flexDirection: 'row', flexWrap: 'wrap', columnGap: 16, rowGap: 18},
  row: {flexGrow: 1, flexShrink: 1, flexBasis: '100%', minWidth: 0},
  half: {flexBasis: '40%', minWidth: 200},
})
