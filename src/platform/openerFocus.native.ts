import type {OpenerFocus} from './openerFocus.types'

export const notePresses: OpenerFocus['notePresses'] = () => () => {}
export const returnFocusToPressed: OpenerFocus['returnFocusToPressed'] = () => () => {}
