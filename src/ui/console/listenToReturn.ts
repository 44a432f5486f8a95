import {listenToForeground, listenToNetworkReturn, listenToWindowFocus} from '../../platform/appState'

/** Calls back when somebody turns to the page again: it may have stood for long. Answers the function that ends it. */
export function listenToReturn(handler: () => void): () => void {
  const endings = [
    listenToForeground(isForeground => isForeground && handler()),
    listenToWindowFocus(handler),
    // Whoever wakes a computer is there before its network.
    listenToNetworkReturn(handler),
  ]
  return () => {
    for (const end of endings) end()
  }
}
