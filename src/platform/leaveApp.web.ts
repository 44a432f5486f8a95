import {leavePage} from './backSteps'
import type {LeaveApp} from './leaveApp.types'

export const leaveApp: LeaveApp = () => {
  window.close()
  if (!window.closed) leavePage()
}
