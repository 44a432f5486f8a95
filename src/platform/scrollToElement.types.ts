/** Moves the page so that the element with this id stands at its top. Devices have no such page: nothing happens. */
export type ScrollToElement = (id: string) => void
