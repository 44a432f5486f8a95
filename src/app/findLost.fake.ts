import {StyleSheet} from 'react-native'
import {type Box, isList, type Place, type View} from './placeByYoga.fake'

/** Less is a rounded size, or the room for a shadow. */
const SLACK = 8

export const isHidden = ({props}: View) =>
  props.accessibilityElementsHidden === true || StyleSheet.flatten(props.style)?.display === 'none'

/** Whether a text or the name of a control stands there, with or without room. */
export const hasSign = (view: View | string, sign: string | RegExp): boolean =>
  typeof view === 'string'
    ? view.search(sign) >= 0
    : !isHidden(view) &&
      (hasSign(view.props.accessibilityLabel ?? '', sign) ||
        (view.children ?? []).some(child => hasSign(child, sign)))

/** A field with less room shows nobody what was typed. */
const FIELD = 110

/** Whether a text has room for its longest word, or for what tells a name from others where it is cut. */
function hasRoom({view, text, letterWidth}: Box, width: number) {
  const words = text.split(/\s+/).map(word => [...word].length)
  const letters = view.props.numberOfLines === 1 ? Math.min(3, ...words) : 0.75 * Math.max(...words)
  return width >= letters * letterWidth
}

/** What nobody can see or reach: lists and texts without room, and what lies where no list scrolls to. */
export function findLost(box: Box, isSteered: boolean, reach: Place = box.place): string[] {
  const {view, text, place, children} = box
  if (isHidden(view)) return []
  const width = place.right - place.left
  const height = place.bottom - place.top
  const lost: string[] = []
  if (text && (height < box.lineHeight - 1 || !hasRoom(box, width)))
    lost.push(`“${text}” has ${width} x ${height}`)
  if (/TextInput/.test(view.type) && width < FIELD) lost.push(`a field has ${width} x ${height}`)
  const beyond = Math.max(place.bottom - reach.bottom, place.right - reach.right, reach.left - place.left)
  if (text && beyond > SLACK) lost.push(`“${text}” lies beyond the edge of its page`)
  if (!isList(view)) return [...lost, ...children.flatMap(child => findLost(child, isSteered, reach))]

  const content = children.at(-1)
  if (content?.children.some(row => row.children.length > 0)) {
    if (Math.min(width, height) < SLACK) lost.push(`a list has ${width} x ${height}`)
    // Android takes such rows out of the tree, and finds no control there.
    if (isSteered && view.props.removeClippedSubviews) lost.push('a list hides its next row from the remote')
  }
  const scrolled = {
    ...place,
    right: Math.max(place.right, content?.place.right ?? 0),
    bottom: Math.max(place.bottom, content?.place.bottom ?? 0),
  }
  return [...lost, ...children.flatMap(child => findLost(child, isSteered, scrolled))]
}
