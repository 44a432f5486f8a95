export type OpenerFocus = {
  /** Browsers: notes what the viewer presses, for as long as it isn't stopped. */
  notePresses: () => () => void
  /** Browsers: focuses what was pressed last, drawn anew or not, or else what stands in its place. */
  returnFocusToPressed: () => () => void
}
