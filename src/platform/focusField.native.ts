import type {FocusField} from './focusField.types'

export const focusField: FocusField = () => {}
