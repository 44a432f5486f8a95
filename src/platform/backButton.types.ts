/**
 * The handler answers true when it used the press. Of several listeners the latest is asked first, and the first
 * one to use the press ends it. In a browser the press counts when the key comes up, because that is when an open
 * modal takes Escape for itself.
 */
export type ListenToBackButton = (
  handler: () => boolean,
  isWebBackKey: (key: string) => boolean,
) => () => void
