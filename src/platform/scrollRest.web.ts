import type {ListenToScrollRest} from './scrollRest.types'

export const listenToScrollRest: ListenToScrollRest = (scroller, {onStart, onRest}) => {
  const node = scroller.getScrollableNode() as HTMLElement
  const tellsItsEnd = 'onscrollend' in window
  let timer: ReturnType<typeof setTimeout> | undefined
  let isMoving = false

  const rest = () => {
    isMoving = false
    onRest(node.scrollLeft)
  }
  const move = () => {
    if (!isMoving) onStart()
    isMoving = true
    if (tellsItsEnd) return
    clearTimeout(timer)
    timer = setTimeout(rest, 150)
  }
  node.addEventListener('scroll', move, {passive: true})
  node.addEventListener('scrollend', rest)
  return () => {
    clearTimeout(timer)
    node.removeEventListener('scroll', move)
    node.removeEventListener('scrollend', rest)
  }
}
