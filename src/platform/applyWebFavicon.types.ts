/** Gives the page its icon; an empty address changes nothing, and devices have no page. */
export type ApplyWebFavicon = (href: string) => void
