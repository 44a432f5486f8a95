import {foldText} from './foldText'

/**
 * A text whose plain order is the natural one of the name: numbers by their value and before all else, without
 * accents or case. Thousands of names are compared hundreds of thousands of times: engines do that fastest on texts.
 */
export function toNaturalSortKey(name: string): string {
  return foldText(name.trim()).replace(/\d+/g, digits => {
    const value = digits.replace(/^0+/, '')
    return `\u0001${String.fromCharCode(32 + value.length)}${value}`
  })
}
