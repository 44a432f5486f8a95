import {StyleSheet, Text, View} from 'react-native'
import {ChoiceChips} from '../../ui/form/ChoiceChips'
import {FormRows} from '../../ui/form/FormRows'
import {useFocusAfterAlert} from '../../ui/form/useFocusAfterAlert'
import type {CompanyAccessMode} from './companyAccessMode'
import {accessFields, noteFields, personFields} from './customerForm'
import {RegistryBanner} from './RegistryBanner'
import {RegistryButton} from './RegistryButton'
import {customerRegistryStyles} from './registryLook'
import type {CustomerRegistry} from './useCustomerRegistryState'

type CustomerRegistrationFormProps = {registry: CustomerRegistry; leaveLabel: string; onLeave: () => void}

const FORM_ID = 'tovix-new-customer'

const modes: readonly {value: CompanyAccessMode; label: string}[] = [
  {value: 'open', label: 'Libre'},
  {value: 'login', label: 'Login'},
  {value: 'whitelist', label: 'Whitelist/IP'},
]
const modeWords: Record<CompanyAccessMode, string> = {
  open: 'libre',
  login: 'login (usuario y clave)',
  whitelist: 'whitelist (IP)',
}

/** A new customer, with the access that the company's mode asks for. */
export function CustomerRegistrationForm({registry, leaveLabel, onLeave}: CustomerRegistrationFormProps) {
  const {form: values, changeForm: onChange, companyAuthMode: mode, loading} = registry
  // What was typed meanwhile would be emptied with the rest.
  const isDisabled = registry.isSending
  useFocusAfterAlert(FORM_ID, registry.formFeedback)
  return (
    <View id={FORM_ID} style={[customerRegistryStyles.card, styles.form]}>
      <RegistryBanner feedback={registry.formFeedback} />
      <View style={{gap: 8}}>
        <Text style={customerRegistryStyles.caption}>Modo de acceso de la empresa</Text>
        <ChoiceChips
          label="Modo de acceso de la empresa"
          options={modes.map(({value, label}) => ({value, label: value === mode ? `${label} ✓` : label}))}
          value={mode}
          onChange={value => registry.setCompanyAccessMode(value as CompanyAccessMode)}
          disabled={loading || !mode}
        />
      </View>
      <FormRows fields={personFields} {...{values, onChange, isDisabled}} />
      {mode ? (
        <>
          <Text style={customerRegistryStyles.hint}>
            Método de acceso configurado por la empresa: {modeWords[mode]}
          </Text>
          {mode === 'open' ? (
            <Text style={customerRegistryStyles.hint}>
              Acceso libre a la app: no se exige usuario ni IP para este registro.
            </Text>
          ) : (
            <FormRows fields={accessFields[mode]} {...{values, onChange, isDisabled}} />
          )}
        </>
      ) : (
        <Text style={customerRegistryStyles.hint}>
          {registry.hasFailed
            ? 'No se pudo leer el modo de acceso de la empresa.'
            : 'Leyendo el modo de acceso de la empresa…'}
        </Text>
      )}
      <FormRows fields={noteFields} {...{values, onChange, isDisabled}} />
      <View style={customerRegistryStyles.line}>
        <RegistryButton
          kind="Primary"
          title="Agregar registro"
          busyTitle={loading && '...'}
          disabled={loading || !mode}
          onPress={() => void registry.addRecord()}
        />
        <RegistryButton kind="Grey" title={leaveLabel} onPress={onLeave} />
        {registry.hasFailed && !mode && (
          <RegistryButton title="Reintentar" onPress={registry.reloadCustomerList} />
        )}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({form: {gap: 18, padding: 16}})
