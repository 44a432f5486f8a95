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
  pushPagePath: (path: string) => void
  /** Whenever the browser went to another entry of its history. */
  listenToPageBack: (handler: () => void) => () => void
  reloadPage: () => void
  /** What the browser's tab and its history call the page. */
  setPageTitle: (title: string) => void
}
