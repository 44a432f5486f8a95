import {Activity, type ReactNode, useState} from 'react'
import {Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {
  CUSTOMER_STATUS_OPTIONS,
  type CustomerStatus,
  normalizeCustomerStatusValue,
} from '../../session/customerStatus'
import {ChoiceChips} from '../../ui/form/ChoiceChips'
import {FormControl} from '../../ui/form/FormControl'
import type {FormField} from '../../ui/form/formField.types'
import {pickChanges} from '../../ui/form/pickChanges'
import {Icon} from '../../ui/Icon'
import {OpenModal} from '../../ui/OpenModal'
import {useShell} from '../../ui/shellContext'
import {StatusPill} from './CustomerListTable'
import {CustomerTvAccessTab, type CustomerTvAccessTabProps} from './CustomerTvAccessTab'
import {customerPlanDisplay} from './customerPlanDisplay'
import type {CustomerRecord} from './customerRecords'
import {RegistryButton} from './RegistryButton'
import {CR_COLORS, crShadowMd, customerRegistryStyles} from './registryLook'
import type {CustomerEdit} from './registryOperations'

type CustomerDetailModalProps = CustomerTvAccessTabProps & {
  onClose: () => void
  /** Answers true when the changes were stored. */
  onSave: (values: CustomerEdit) => Promise<boolean>
  onDelete: (customer: CustomerRecord) => void
}

type EditForm = {
  fullName: string
  email: string
  phone: string
  documentNumber: string
  plan: string
  note: string
  status: CustomerStatus
  clave: string
}

function buildEditForm(customer: CustomerRecord): EditForm {
  return {
    fullName: customer.fullName ?? '',
    email: customer.email ?? '',
    phone: customer.phone ?? '',
    documentNumber: customer.documentNumber ?? '',
    plan: customer.plan || customer.serviceTier || '',
    note: customer.note ?? '',
    status: normalizeCustomerStatusValue(customer.status),
    clave: '',
  }
}

type SummaryField = {
  label: string
  read: (customer: CustomerRecord) => string | null
  field?: FormField<EditForm>
}

const summaryFields: readonly SummaryField[] = [
  {label: 'Nombre completo', read: row => row.fullName, field: {name: 'fullName', label: 'Nombre completo'}},
  {
    label: 'Documento / ID',
    read: row => row.documentNumber || row.username,
    field: {name: 'documentNumber', label: 'Documento / ID'},
  },
  {
    label: 'Teléfono',
    read: row => row.phone,
    field: {name: 'phone', label: 'Teléfono', keyboard: 'phone-pad'},
  },
  {
    label: 'Email',
    read: row => row.email,
    field: {name: 'email', label: 'Email', keyboard: 'email-address', capitals: 'none'},
  },
  {label: 'Ciudad', read: () => null},
  {
    label: 'Plan / servicios',
    read: customerPlanDisplay,
    field: {name: 'plan', label: 'Plan / servicios', placeholder: 'Ej. plan_tv_premium', capitals: 'none'},
  },
]
const noteField: FormField<EditForm> = {
  name: 'note',
  label: 'Nota interna',
  kind: 'longText',
  placeholder: 'Observaciones opcionales',
}
const passwordField: FormField<EditForm> = {
  name: 'clave',
  label: 'Nueva contraseña TV (opcional)',
  kind: 'password',
  placeholder: 'Dejar vacío para no cambiar',
}

const tabs = [
  {key: 'summary', label: 'Resumen', icon: 'person-outline'},
  {key: 'tv', label: 'Acceso TV', icon: 'tv-outline'},
] as const

/** A customer's card. It is open as long as it is drawn. */
export function CustomerDetailModal({onClose, onSave, onDelete, ...access}: CustomerDetailModalProps) {
  const {customer, credential, companyAuthMode, loading} = access
  const {width, height} = useShell()
  const [tab, setTab] = useState<'summary' | 'tv'>('summary')
  /** None while the card is only read. */
  const [edited, setEdited] = useState<{before: EditForm; form: EditForm} | null>(null)
  const form = edited?.form
  const change = (changed: Partial<EditForm>) =>
    setEdited(now => now && {...now, form: {...now.form, ...changed}})
  const maxHeight = Math.min(900, height - 40)

  const control = (field: FormField<EditForm>) =>
    form && (
      <FormControl
        {...{field}}
        value={form[field.name]}
        onChange={value => change({[field.name]: value})}
        isDisabled={loading}
      />
    )
  const edit = () => {
    const now = buildEditForm(customer)
    setEdited(edited ?? {before: now, form: now})
    setTab('summary')
  }
  const save = async ({before, form}: NonNullable<typeof edited>) => {
    const {clave, ...change} = pickChanges(before, form)
    if (!(await onSave({...change, id: customer.id}))) return
    const isRefused =
      clave?.trim() && credential?.loginId && !(await access.onUpdateLoginClave(credential.loginId, clave))
    // Only the password is still to be sent.
    setEdited(isRefused ? {before: {...form, clave: ''}, form} : null)
  }

  return (
    <OpenModal onClose={onClose}>
      <View style={styles.backdrop}>
        <View
          role="dialog"
          aria-modal
          aria-label="Ficha del cliente"
          // After a message it has the focus itself: on the first button a second Enter would drop what was typed.
          tabIndex={-1}
          style={[styles.card, {width: Math.min(920, width - 24), maxHeight}]}
        >
          <View style={styles.header}>
            <View style={styles.headerLine}>
              <View style={{flex: 1}}>
                <Text style={customerRegistryStyles.caption}>Ficha del cliente</Text>
                <Text role="heading" numberOfLines={2} style={styles.name}>
                  {customer.fullName || 'Cliente'}
                </Text>
                <Text style={customerRegistryStyles.hint}>
                  {customer.documentNumber || customer.username || 'Sin documento'}
                </Text>
              </View>
              <Pressable role="button" aria-label="Cerrar" onPress={onClose} style={styles.close}>
                <Icon name="close" size={24} color={CR_COLORS.textSecondary} />
              </Pressable>
            </View>
            <View style={customerRegistryStyles.line}>
              <RegistryButton
                title="Editar cliente"
                icon="create-outline"
                isOn={!!form}
                disabled={loading}
                onPress={edit}
              />
              {edited && (
                <RegistryButton
                  kind="Primary"
                  title="Guardar cambios"
                  busyTitle={loading && 'Guardando…'}
                  icon="save-outline"
                  disabled={loading}
                  onPress={() => void save(edited)}
                />
              )}
              <RegistryButton
                kind="Danger"
                title="Eliminar"
                icon="trash-outline"
                disabled={loading}
                onPress={() => onDelete(customer)}
              />
            </View>
          </View>
          <View role="tablist" style={styles.tabs}>
            {tabs.map(({key, label, icon}) => {
              const isOpen = key === tab
              const color = isOpen ? CR_COLORS.tabActive : CR_COLORS.tabInactive
              return (
                <Pressable
                  key={key}
                  role="tab"
                  aria-label={label}
                  aria-selected={isOpen}
                  onPress={() => setTab(key)}
                  style={[styles.tab, isOpen && styles.openTab]}
                >
                  <Icon name={icon} size={18} color={color} />
                  <Text style={[styles.tabText, {color}]}>{label}</Text>
                </Pressable>
              )
            })}
          </View>
          <ScrollView
            style={{maxHeight: maxHeight - 220}}
            contentContainerStyle={styles.body}
            keyboardShouldPersistTaps="handled"
          >
            {/* What was typed there stays while the other tab is open. */}
            <Activity mode={tab === 'tv' ? 'visible' : 'hidden'}>
              <CustomerTvAccessTab {...access} />
            </Activity>
            {tab === 'summary' && (
              <>
                <View style={styles.fields}>
                  {summaryFields.map(({label, read, field}) => (
                    <DetailField
                      key={label}
                      {...{label}}
                      value={read(customer)}
                      half={width >= 720}
                      editing={!!form && !!field}
                    >
                      {field && control(field)}
                    </DetailField>
                  ))}
                </View>
                {form ? (
                  <>
                    <Text style={customerRegistryStyles.caption}>Estado del cliente</Text>
                    <ChoiceChips
                      label="Estado del cliente"
                      options={CUSTOMER_STATUS_OPTIONS}
                      value={form.status}
                      onChange={value => change({status: value as CustomerStatus})}
                      disabled={loading}
                    />
                    <Text style={customerRegistryStyles.caption}>Nota interna</Text>
                    {control(noteField)}
                    {companyAuthMode === 'login' && !!credential?.loginId && (
                      <>
                        <Text style={customerRegistryStyles.caption}>Nueva contraseña TV (opcional)</Text>
                        {control(passwordField)}
                      </>
                    )}
                  </>
                ) : (
                  <>
                    <View style={customerRegistryStyles.line}>
                      <Text style={customerRegistryStyles.caption}>Estado:</Text>
                      <StatusPill status={customer.status} />
                    </View>
                    {!!customer.note && (
                      <View>
                        <Text style={customerRegistryStyles.caption}>Nota</Text>
                        <Text style={styles.value}>{customer.note}</Text>
                      </View>
                    )}
                  </>
                )}
              </>
            )}
          </ScrollView>
        </View>
      </View>
    </OpenModal>
  )
}

type DetailFieldProps = {
  label: string
  value: string | null
  half: boolean
  editing: boolean
  children?: ReactNode
}

function DetailField({label, value, half, editing, children}: DetailFieldProps) {
  return (
    <View style={[styles.field, half && styles.half]}>
      <Text style={styles.label}>{label}</Text>
      {editing ? children : <Text style={styles.value}>{value || '—'}</Text>}
    </View>
  )
}

const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(15, 23, 42, 0.45)',
  },
  card: {
    overflow: 'hidden',
    borderRadius: 16,
    outlineStyle: 'solid',
    outlineWidth: 0,
    backgroundColor: CR_COLORS.surface,
    ...crShadowMd,
  },
  header: {
    gap: 12,
    padding: 16,
    borderBottomWidth: 1,
    borderBottomColor: CR_COLORS.border,
    backgroundColor: CR_COLORS.bg,
  },
  headerLine: {flexDirection: 'row', alignItems: 'flex-start', gap: 12},
  name: {color: CR_COLORS.brand, fontSize: 20, lineHeight: 26, fontWeight: '800'},
  close: {width: 44, height: 44, alignItems: 'center', justifyContent: 'center'},
  tabs: {flexDirection: 'row', borderBottomWidth: 1, borderBottomColor: CR_COLORS.border},
  tab: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 18,
    borderBottomWidth: 3,
    borderBottomColor: 'transparent',
  },
  openTab: {borderBottomColor: CR_COLORS.tabActive},
  tabText: {fontSize: 14, fontWeight: '700'},
  body: {gap: 14, padding: 16},
  fields: {flexDirection: 'row', flexWrap: 'wrap', gap: 16},
  field: {flexGrow: 1, flexShrink: 1, flexBasis: '100%', gap: 4},
  half: {flexBasis: '45%', minWidth: 200},
  label: {color: CR_COLORS.textSecondary, fontSize: 13},
  value: {color: CR_COLORS.textPrimary, fontSize: 15, lineHeight: 21},
})
