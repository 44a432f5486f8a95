import type {FillOldStyles} from './fillOldStyles.types'

export const fillOldStyles: FillOldStyles = () => {}
