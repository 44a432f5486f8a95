import {Activity, useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {resolvePanelCompanyKey} from '../../config/resolvePanelCompanyKey'
import {useBackStep} from '../../ui/useBackStep'
import {CustomerList} from './CustomerList'
import {CustomerRegistrationForm} from './CustomerRegistrationForm'
import {CR_COLORS} from './registryLook'
import {useCustomerRegistryState} from './useCustomerRegistryState'

type CustomerRegistryPanelProps = {
  company: {
    name?: string | null
    clientKey?: string | null
    companyToken?: string | null
    claveEmpresa?: string | null
  }
  onClose: () => void
  /** All: the form, and the logins without a customer below it. */
  mode?: 'all' | 'list' | 'register'
}

/** A company's customers: found, registered, changed, exported and removed. */
export function CustomerRegistryPanel({company, onClose, mode = 'all'}: CustomerRegistryPanelProps) {
  const companyKey = resolvePanelCompanyKey(company)
  const registry = useCustomerRegistryState(companyKey)
  const [isRegistering, setIsRegistering] = useState(false)
  const view = mode === 'list' && isRegistering ? 'register' : mode

  const leaveForm = () => {
    setIsRegistering(false)
    void registry.reloadCustomerList()
  }
  useBackStep(leaveForm, {isOpen: isRegistering})
  return (
    <View style={styles.page}>
      <Text role="heading" style={styles.title}>
        {view === 'register' ? 'Registro de clientes' : 'Clientes'} - {company.name}
      </Text>
      {view !== 'list' && (
        <CustomerRegistrationForm
          registry={registry}
          {...(mode === 'list'
            ? {leaveLabel: 'Volver a la lista', onLeave: leaveForm}
            : {leaveLabel: 'Cerrar', onLeave: onClose})}
        />
      )}
      {mode !== 'register' && (
        // Whoever comes back from the form finds the search, the page and the selection as they were.
        <Activity mode={view === 'register' ? 'hidden' : 'visible'}>
          <CustomerList
            {...{companyKey, registry, onClose}}
            fileKey={company.clientKey || 'empresa'}
            hasTable={mode === 'list'}
            onRegister={() => setIsRegistering(true)}
          />
        </Activity>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  page: {width: '100%', gap: 14},
  title: {color: CR_COLORS.brand, fontSize: 20, lineHeight: 27, fontWeight: '800'},
})
