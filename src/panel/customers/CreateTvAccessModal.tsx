import {useState} from 'react'
import {Text} from 'react-native'
import {readErrorMessage} from '../../config/readErrorMessage'
import {useTellUser} from '../../ui/console/serverData'
import {FormRows} from '../../ui/form/FormRows'
import type {FormField} from '../../ui/form/formField.types'
import type {CustomerRecord} from './customerRecords'
import {RegistryButton} from './RegistryButton'
import {RegistryDialog} from './RegistryDialog'
import {customerRegistryStyles} from './registryLook'
import type {CustomerRegistry} from './useCustomerRegistryState'

type CreateTvAccessModalProps = {
  registry: CustomerRegistry
  customer: CustomerRecord
  onClose: () => void
  onCreated: (username: string) => void
}

type Access = {username: string; clave: string}

const fields: readonly FormField<Access>[] = [
  {
    name: 'username',
    label: 'Usuario TV',
    placeholder: 'Usuario con el que entra a la app TV',
    capitals: 'none',
  },
  {
    name: 'clave',
    label: 'Clave del cliente',
    kind: 'password',
    placeholder: 'Clave para login del cliente',
  },
]

/** A TV login for a customer who has none. */
export function CreateTvAccessModal({registry, customer, onClose, onCreated}: CreateTvAccessModalProps) {
  const [access, setAccess] = useState<Access>({
    username: (customer.username || customer.documentNumber || '').trim(),
    clave: '',
  })
  const {loading} = registry
  const login = registry.resolveCredentialForRow(customer)
  const {tell} = useTellUser()

  const confirmCreateTvAccess = () => {
    const username = access.username.trim()
    registry.createTvAccessForRecord(customer, access).then(
      () => {
        tell(
          'Usuario TV activado',
          `${customer.fullName || 'Cliente'} ya puede entrar a la app TV con el usuario «${username}». La clave quedó guardada y desde ahora solo se puede cambiar desde el panel.`,
        )
        onCreated(username)
      },
      error =>
        tell('No se pudo crear el usuario TV', readErrorMessage(error, 'No se pudo crear el usuario TV')),
    )
  }
  return (
    <RegistryDialog
      title="Crear usuario TV"
      maxWidth={460}
      foot={
        <>
          <RegistryButton title="Cancelar" onPress={onClose} />
          <RegistryButton
            kind="Teal"
            title="Crear usuario"
            busyTitle={loading && 'Creando…'}
            disabled={loading}
            onPress={confirmCreateTvAccess}
          />
        </>
      }
      onClose={onClose}
    >
      <Text style={customerRegistryStyles.hint}>
        {login
          ? `El cliente «${customer.fullName || '—'}» ya tiene el usuario TV «${login.usuarioCi}».`
          : `El cliente «${customer.fullName || '—'}» no tiene acceso a la app TV. Active un usuario y clave para que pueda iniciar sesión.`}
      </Text>
      <FormRows
        {...{fields}}
        values={access}
        onChange={change => setAccess(now => ({...now, ...change}))}
        isDisabled={loading}
      />
    </RegistryDialog>
  )
}
