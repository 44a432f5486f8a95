import {useEffect} from 'react'

let covers = 0

/** A splash lies over the screen: nobody sees what a key would do beneath it. */
export const isScreenCovered = () => covers > 0

export function useScreenCover(isCovering: boolean): void {
  useEffect(() => {
    if (isCovering) return coverScreen()
  }, [isCovering])
}

function coverScreen() {
  covers++
  return () => {
    covers--
  }
}
