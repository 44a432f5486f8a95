/*
 * Draws the TV access tab of a customer's card: how the customer signs in, then one block per TV
 * login passed in, then the button for a further service. The company's access mode decides the
 * first part. In 'login' mode the credential and areCredentialsKnown choose between the password
 * editor, the warning with its offer to create a login, and a line saying that nothing is known
 * yet. The tab itself holds just whether the editor is open; data comes in as props, and actions
 * go back to the parent through callbacks.
 */
import {useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {MovingRows} from '../../ui/console/MovingRows'
import {CustomerTvAccessBlock} from './CustomerTvAccessBlock'
import type {CompanyAccessMode} from './companyAccessMode'
import type {PanelCustomerCredential} from './customerCredentials'
import type {CustomerRecord} from './customerRecords'
import {PasswordEditor} from './PasswordEditor'
import {RegistryButton} from './RegistryButton'
import {CR_COLORS, customerRegistryStyles} from './registryLook'
import type {LoginClienteEmpresa} from './tvUsers'

export type CustomerTvAccessTabProps = {
  companyKey: string
  customer: CustomerRecord
  /** Null until it is known. */
  companyAuthMode: CompanyAccessMode | null
  tvUsers: readonly LoginClienteEmpresa[]
  /**
   * Null, or a credential without a truthy loginId, counts as no login: the password editor needs
   * an id to save under.
   */
  credential: PanelCustomerCredential | null
  /** Without them nobody can say that the customer has no login. */
  areCredentialsKnown: boolean
  loading: boolean
  /**
   * Handed to the blocks as their onChanged, so a block decides when it runs and whether it names
   * a deleted login.
   */
  onReloadTv: (deletedLoginId?: number) => Promise<unknown>
  onAddService: (customer: CustomerRecord) => void
  onUpdateLoginClave: (loginId: number, clave: string) => Promise<boolean | undefined>
  /**
   * Left out, the warning about the missing login still shows, but without its button.
   */
  onCreateTvAccess?: (customer: CustomerRecord) => void
}

/** How a customer gets in, and on how many screens. */
export function CustomerTvAccessTab({
  companyKey,
  customer,
  companyAuthMode,
  tvUsers,
  credential,
  areCredentialsKnown,
  loading,
  ...actions
}: CustomerTvAccessTabProps) {
  // Taken into a constant so that TypeScript still knows, inside the onPress closure below, that
  // the check for undefined has passed.
  const {onCreateTvAccess} = actions
  // The typed text lives in PasswordEditor, which stays mounted while this is false. Cancelling
  // therefore hides the field and keeps the draft.
  const [isEditing, setIsEditing] = useState(false)
  return (
    <MovingRows style={styles.tab}>
      {companyAuthMode && companyAuthMode !== 'login' && (
        <Text style={styles.text}>
          Esta empresa usa acceso {companyAuthMode === 'whitelist' ? 'por IP (whitelist)' : 'libre'}.
        </Text>
      )}
      {companyAuthMode === 'login' && (
        <View style={styles.login}>
          {credential?.loginId ? (
            <PasswordEditor
              {...{credential, loading}}
              username={customer.username}
              isOpen={isEditing}
              onToggle={setIsEditing}
              onSave={actions.onUpdateLoginClave}
            />
          ) : areCredentialsKnown ? (
            <>
              <Text style={[styles.text, {color: CR_COLORS.warning}]}>
                Sin acceso TV vinculado. Registre el cliente con usuario y clave.
              </Text>
              {onCreateTvAccess && (
                <View style={customerRegistryStyles.line}>
                  <RegistryButton
                    kind="Teal"
                    title="Crear usuario TV"
                    icon="person-add-outline"
                    disabled={loading}
                    onPress={() => onCreateTvAccess(customer)}
                  />
                </View>
              )}
            </>
          ) : (
            <Text style={styles.text}>Todavía no se sabe si este cliente tiene acceso TV.</Text>
          )}
        </View>
      )}
      {tvUsers.map(user => (
        <CustomerTvAccessBlock key={user.id} {...{companyKey, user}} onChanged={actions.onReloadTv} />
      ))}
      {!!customer.customerKey && (
        <View style={customerRegistryStyles.line}>
          <RegistryButton
            kind="Green"
            title="+ Crear servicio adicional"
            onPress={() => actions.onAddService(customer)}
          />
        </View>
      )}
    </MovingRows>
  )
}

const styles = StyleSheet.create({
  tab: {gap: 14},
  text: {color: CR_COLORS.textPrimary, fontSize: 14, lineHeight: 20},
  login: {
    gap: 10,
    padding: 14,
    borderRadius: 12,
    borderWidth: 1,
    borderColor: '#bfdbfe',
    backgroundColor: CR_COLORS.brandLight,
  },
})
