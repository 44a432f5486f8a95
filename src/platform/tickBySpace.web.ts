import type {TickBySpace} from './tickBySpace.types'

export const tickBySpace: TickBySpace = () => {
  const onKeyDown = (event: KeyboardEvent) => {
    const {key, target, repeat} = event
    // `Pressable` leaves them this key, and the page would scroll.
    if (
      key !== ' ' ||
      !(target instanceof HTMLElement) ||
      !target.matches('div[role=checkbox], div[role=radio]')
    )
      return
    event.preventDefault()
    if (!repeat) target.click()
  }
  window.addEventListener('keydown', onKeyDown)
  return () => window.removeEventListener('keydown', onKeyDown)
}
