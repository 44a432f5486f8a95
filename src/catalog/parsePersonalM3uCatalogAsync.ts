import {giveLoopTurn} from '../platform/giveLoopTurn'
import type {CatalogChannel} from '../theme/catalogTypes'
import {detachText} from './detachText'
import {
  collectM3uEntries,
  createPersonalM3uParseContext,
  type PersonalM3uOptions,
  readM3uLines,
} from './parsePersonalM3uCatalog'

export type SlicedM3uOptions = PersonalM3uOptions & {
  /** Lines that are read before the event loop gets its turn. */
  chunkSize?: number
  onProgress?: (percent: number) => void
}

export async function parsePersonalM3uCatalogAsync(
  text: string,
  options: SlicedM3uOptions = {},
): Promise<CatalogChannel[]> {
  if (!/\S/.test(text)) return []
  const {chunkSize = 140, onProgress} = options
  const context = createPersonalM3uParseContext(options)

  await giveLoopTurn()
  for (let start = 0; start < text.length; ) {
    const end = findLinesEnd(text, start, chunkSize)
    if (readM3uLines(detachText(text.slice(start, end)), context)) break
    start = end
    await giveLoopTurn()
    onProgress?.(Math.min(99, Math.round((start / text.length) * 100)))
  }
  onProgress?.(100)
  return collectM3uEntries(context)
}

function findLinesEnd(text: string, start: number, lineCount: number): number {
  let end = start
  for (let count = 0; count < lineCount && end < text.length; count++) {
    end = text.indexOf('\n', end) + 1 || text.length
  }
  return end
}
