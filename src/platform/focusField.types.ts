/**
 * Browsers: puts the cursor into the text field with this label, or else into the first one, of the element with this
 * id. Whoever types in a field already stays there.
 */
export type FocusField = (elementId: string, label?: string) => void
