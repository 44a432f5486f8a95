import {giveLoopTurn} from '../platform/giveLoopTurn'
import type {CatalogChannel} from '../theme/catalogTypes'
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
  for (let position = 0; ; ) {
    position = readM3uLines(text, position, chunkSize, context)
    if (position < 0) break
    await giveLoopTurn()
    onProgress?.(Math.min(99, Math.round((position / text.length) * 100)))
  }
  onProgress?.(100)
  return collectM3uEntries(context)
}
