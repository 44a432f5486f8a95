import type {BackSteps} from './backSteps.types'

export const startBackSteps: BackSteps['startBackSteps'] = () => () => {}
export const addBackStep: BackSteps['addBackStep'] = () => () => {}
export const leavePage: BackSteps['leavePage'] = () => {}
export const pushAddress: BackSteps['pushAddress'] = () => {}
