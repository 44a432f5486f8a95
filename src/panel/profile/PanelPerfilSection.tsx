/*
 * Shows a company's profile and saves what its administrator changes in it. The form is put
 * together on each render from two layers: the record as it was last read, and over it the edits
 * typed since. Saving checks the whole form, sends only the fields that differ from the record,
 * puts the answer into the query's cache and then drops the edits that were sent. Reading and
 * saving both block the two buttons, but not the fields, so typing may go on meanwhile.
 */
import {useQueryClient} from '@tanstack/react-query'
import {useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {appAlert} from '../../ui/appAlert'
import {CustomButton} from '../../ui/CustomButton'
import {useServerData, useServerKey, useTellUser} from '../../ui/console/serverData'
import {useTellFailure} from '../../ui/console/useTellFailure'
import {FieldNote} from '../../ui/form/FieldNote'
import {FormRows} from '../../ui/form/FormRows'
import type {FormField} from '../../ui/form/formField.types'
import {pickChanges} from '../../ui/form/pickChanges'
import {type Client, fetchPanelCompanyProfile, updatePanelCompanyProfile} from '../companyOperations'
import {PanelCard} from '../PanelCard'
import {usePanel} from '../panelContext'
import {
  accountFields,
  type CompanyProfileForm,
  findRefusal,
  mapClientToForm,
  passwordFields,
  profileGroups,
  toProfileInput,
} from './companyProfile'

type Edits = Partial<CompanyProfileForm>

/** The company's own record and the account that enters its panel. */
export function PanelPerfilSection() {
  const {company, companyKey, onCompanyUpdated} = usePanel()
  // The query and `profileKey` are built from the same parts. If they differed, a save would write
  // its answer to a cache entry that this page doesn't read.
  const parts = ['profile', company.id]
  const profile = useServerData(companyKey, parts, () => readProfile(company.id))
  useTellFailure(profile, 'fetchPanelCompanyProfile', 'No se pudo cargar el perfil')
  const client = useQueryClient()
  const profileKey = useServerKey(companyKey, parts)
  const [isSaving, setIsSaving] = useState(false)
  const {tell, tellFailure} = useTellUser()

  // Only what was typed is kept here, so that a reading that comes late takes none of it away.
  const [edits, setEdits] = useState<Edits>({})
  // Once a reading has failed, the panel's own company stands in for the profile. The count of
  // errors doesn't go back during another try, so the fields don't turn blank then. Before the
  // first answer there is no record and the form starts empty.
  const record = profile.data ?? (profile.errorUpdateCount > 0 ? company : null)
  const known = mapClientToForm(record)
  // Edits come last so that they win: a known city of Lima with an edit to Cusco shows Cusco, and
  // fields without an edit follow the record.
  const form = {...known, ...edits}
  const change = (changed: Edits) => setEdits(now => ({...now, ...changed}))
  const isBusy = profile.isFetching || isSaving

  const handleReload = async () => {
    const {isSuccess} = await profile.refetch()
    // `edits` is from the render in which the button was pressed, `now` is the latest. Only what
    // was typed during the reading is left, and the older edits give way to the fresh record.
    // `refetch` doesn't throw by default, so a failure is seen by `isSuccess` and keeps them all.
    if (isSuccess) setEdits(now => pickChanges(edits, now))
  }
  const handleSave = async () => {
    const refusal = findRefusal(form)
    // Leaves before `isSaving` is set, so a refused form keeps its button and its edits.
    if (refusal) return appAlert(...refusal)
    setIsSaving(true)
    try {
      // Fields equal to the record are left out, so a save doesn't write back values that the user
      // never touched.
      const changed = toProfileInput(pickChanges(known, form))
      const saved = await updatePanelCompanyProfile({...changed, id: company.id})
      // The cache must hold the saved values before the edits are dropped, or the form would fall
      // back to the old ones. `now` may be undefined after a failed reading, and spreading that
      // adds nothing.
      client.setQueryData<Client>(profileKey, now => ({...now, ...saved}))
      // If `city` was sent and `address` was typed while the answer was awaited, only `address`
      // stays as an edit.
      setEdits(now => pickChanges(edits, now))
      onCompanyUpdated(saved)
      void profile.refetch()
      tell('Perfil guardado', 'Los datos de su empresa y cuenta del panel se actualizaron correctamente.')
    } catch (error) {
      tellFailure('updatePanelCompanyProfile', error, 'No se pudo guardar el perfil')
    }
    // Reached after success and failure alike, since the catch block doesn't throw again.
    setIsSaving(false)
  }
  // Called as a function and not used as a component: a component defined in here would be a new
  // type on each render, and its inputs would be mounted anew and lose the focus.
  const rows = (fields: typeof accountFields) => <FormRows fields={fields} values={form} onChange={change} />

  return (
    <>
      <PanelCard
        title="Mi perfil"
        help="Datos de su empresa y cuenta de administración del panel. Solo el dueño o administrador autorizado debe modificar esta información."
      >
        <Text style={styles.text}>
          Empresa: <Text style={styles.bold}>{company.name || '—'}</Text>
          {record?.status && ` · Estado: ${record.status}`}
        </Text>
        <CustomButton
          title={profile.isFetching ? 'Actualizando…' : 'Recargar datos'}
          disabled={isBusy}
          onPress={handleReload}
          style={styles.reload}
        />
      </PanelCard>
      <PanelCard title="Identificadores" help="Referencias internas de su empresa en TOVIX (solo lectura).">
        <FormRows fields={keyFields} values={record ?? {}} onChange={() => {}} />
      </PanelCard>
      {profileGroups.map(({title, help, fields}) => (
        <PanelCard key={title} title={title} help={help}>
          {rows(fields)}
        </PanelCard>
      ))}
      <PanelCard
        title="Cuenta del panel"
        help="Usuario y contraseña para entrar a /panel. No afecta a los usuarios de la app TV."
      >
        {rows(accountFields)}
        <View style={styles.password}>
          <Text role="heading" style={styles.heading}>
            Cambiar clave del panel
          </Text>
          <FieldNote isAbove text="Deje en blanco si no desea cambiar la contraseña." />
          {rows(passwordFields)}
        </View>
      </PanelCard>
      <CustomButton
        variant="green"
        title={isSaving ? 'Guardando…' : 'Guardar perfil'}
        disabled={isBusy}
        onPress={handleSave}
        style={styles.save}
      />
    </>
  )
}

async function readProfile(id: number) {
  const profile = await fetchPanelCompanyProfile(id)
  // An empty answer is made a failure, so that the user is told and the panel's company is shown
  // instead.
  if (!profile) throw new Error('No se encontró el perfil de la empresa')
  return profile
}

type Keys = Pick<Partial<Client>, 'claveEmpresa' | 'companyToken' | 'clientKey'>

const keyFields: readonly FormField<Keys>[] = [
  {name: 'claveEmpresa', kind: 'value', label: 'Clave empresa'},
  {
    name: 'companyToken',
    kind: 'value',
    label: 'Token público (companyKey)',
    // An empty token counts as missing too, and the client key is shown in its place.
    read: ({companyToken, clientKey}) => companyToken || clientKey,
  },
  {name: 'clientKey', kind: 'value', label: 'Clave interna (clientKey)'},
]

const styles = StyleSheet.create({
  text: {color: '#334155', fontSize: 14, lineHeight: 21},
  bold: {fontWeight: '700'},
  reload: {alignSelf: 'flex-start', marginTop: 12},
  password: {marginTop: 24, paddingTop: 18, borderTopWidth: 1, borderTopColor: '#e2e8f0'},
  heading: {marginBottom: 8, color: '#0f172a', fontSize: 15, fontWeight: '700'},
  save: {alignSelf: 'flex-start', minWidth: 160},
})
