import type {LiveModuleScreenProps} from './liveModule.types'

export function LiveModuleScreen(_props: LiveModuleScreenProps) {
  return null
}
