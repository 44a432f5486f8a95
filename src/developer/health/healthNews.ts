import type {TellUser} from '../../ui/console/tellUser'

/** How the page tells what came of a change: under its start button, and wherever the operator is by then. */
export type HealthNews = {
  begin: () => void
  succeed: (notice: string) => void
  fail: TellUser['tellFailure']
}
