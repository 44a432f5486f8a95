import type {LiveCinemaViewProps} from './liveModule.types'

export function LiveCinemaView({directEntry}: LiveCinemaViewProps) {
  return directEntry
}
