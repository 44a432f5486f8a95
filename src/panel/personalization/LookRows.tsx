/*
 * Connects form rows to the shared look store, either for the form's top level or for one nested
 * block.
 */
import {FormRows} from '../../ui/form/FormRows'
import type {FormField} from '../../ui/form/formField.types'
import {useLookStore} from '../look/lookContext'
import type {ThemeForm} from '../look/themeForm'

type LookBlockName = 'loginTheme' | 'accessScreens' | 'notificationsConfig' | 'splashTheme' | 'playerUi'

/** Fields of the look itself. */
export function LookRows({fields}: {fields: readonly FormField<ThemeForm>[]}) {
  const {themeForm, patchTheme} = useLookStore()
  return <FormRows fields={fields} values={themeForm} onChange={patchTheme} />
}

type LookBlockRowsProps<Name extends LookBlockName> = {
  block: Name
  fields: readonly FormField<ThemeForm[Name]>[]
}

/** Fields of one of the look's blocks, such as the start screen. */
export function LookBlockRows<Name extends LookBlockName>({block, fields}: LookBlockRowsProps<Name>) {
  const {themeForm, patchTheme} = useLookStore()
  // change holds the edited keys of one block, and wrapping it as {[block]: change} relies on
  // patchTheme merging it with the block's other values.
  return (
    <FormRows fields={fields} values={themeForm[block]} onChange={change => patchTheme({[block]: change})} />
  )
}
