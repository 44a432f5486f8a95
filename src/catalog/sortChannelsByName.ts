import type {CatalogChannel} from '../theme/catalogTypes'
import {readFoldedName} from './entryFacts'

/** A new list with "canal 2" before "canal 10" and "Ñandú" as "nandu"; equal names keep their order. */
export function sortChannelsByName(channels: CatalogChannel[] | null | undefined): CatalogChannel[] {
  if (!Array.isArray(channels)) return []
  if (channels.length < 2) return [...channels]
  return channels
    .map(entry => ({entry, name: entry ? readFoldedName(entry) : ''}))
    .sort((first, second) => naturalNormalizedCompare(first.name, second.name))
    .map(({entry}) => entry)
}

const isDigit = (code: number) => code >= 48 && code <= 57

/** Numbers count by their value, all else by character; the texts are folded already. */
export function naturalNormalizedCompare(first: string, second: string): number {
  let i = 0
  let j = 0
  while (i < first.length && j < second.length) {
    const firstCode = first.charCodeAt(i)
    const secondCode = second.charCodeAt(j)
    const isNumber = isDigit(firstCode)
    if (isNumber !== isDigit(secondCode)) return isNumber ? -1 : 1
    if (isNumber) {
      let firstNumber = 0
      let secondNumber = 0
      for (; isDigit(first.charCodeAt(i)); i++) firstNumber = firstNumber * 10 + first.charCodeAt(i) - 48
      for (; isDigit(second.charCodeAt(j)); j++) secondNumber = secondNumber * 10 + second.charCodeAt(j) - 48
      if (firstNumber !== secondNumber) return firstNumber < secondNumber ? -1 : 1
    } else {
      if (firstCode !== secondCode) return firstCode - secondCode
      i++
      j++
    }
  }
  return first.length - i - (second.length - j)
}
