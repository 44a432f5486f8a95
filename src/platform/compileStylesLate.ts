import {StyleSheet} from 'react-native'
import {isBrowser} from './device'

type Styles = Record<string, object>

/** A browser gets CSS rules for each style: only for those that are drawn, or a start makes hundreds for nothing. */
export function compileStylesLate(): void {
  if (!isBrowser) return
  const {create} = StyleSheet as unknown as {create: (styles: Styles) => Styles}
  const createLate = (styles: Styles) => {
    const late: Styles = {}
    for (const name of Object.keys(styles)) {
      const compile = () => {
        const value = create({[name]: styles[name]})[name]
        Object.defineProperty(late, name, {value, enumerable: true})
        return value
      }
      Object.defineProperty(late, name, {get: compile, enumerable: true, configurable: true})
    }
    return late
  }
  Object.assign(StyleSheet, {create: createLate})
}
