export type PageAddress = {
  hostname: string
  origin: string
  protocol: string
  pathname: string
  /** With its "?"; empty without a query. */
  search: string
}

/** The page's address and history. On devices there is no page: the address is null and the rest does nothing. */
export type PageAddressModule = {
  readPageAddress: () => PageAddress | null
  /** Adds an entry to the history, so that the browser's back button comes to `listenToPageBack`. */
  pushPageState: (state: string) => void
  /** The state text of the entry that the page stands at; a reload keeps it. */
  readPageState: () => string
  pushPagePath: (path: string) => void
  goPageBack: (steps?: number) => void
  /** The handler gets the state text of the entry that the browser went to, empty for the first one. */
  listenToPageBack: (handler: (state: string) => void) => () => void
  reloadPage: () => void
  /** What the browser's tab and its history call the page. */
  setPageTitle: (title: string) => void
}
