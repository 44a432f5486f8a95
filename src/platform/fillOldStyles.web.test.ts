/** @jest-environment jsdom */

import {CENTRED, fillOldStyles, LAYER, ROW, WRAP} from './fillOldStyles.web'

const {atomic} = require('react-native-web/dist/cjs/exports/StyleSheet/compiler')

/** What the page's sheets say of an element: there is no layout here. */
const readRules = (element: Element) =>
  [...document.styleSheets]
    .flatMap(sheet => [...sheet.cssRules] as CSSStyleRule[])
    .filter(rule => rule.selectorText && element.matches(rule.selectorText))
    .map(rule => rule.cssText.replace(/^.*{/, ''))
    .join()

beforeAll(() => {
  Object.assign(globalThis, {CSS: {supports: () => false}})
  fillOldStyles()
  document.head.append(document.createElement('style'))
  const {sheet} = document.head.lastElementChild as HTMLStyleElement
  for (const rule of ['.gap{gap:10px;}', '.inset{inset:0px;}', '.cut{overflow-x:clip;overflow-y:clip;}'])
    sheet?.insertRule(rule, 0)
})

test.each([
  [ROW, {flexDirection: 'row'}],
  [WRAP, {flexWrap: 'wrap'}],
  [CENTRED, {alignItems: 'center'}],
  [LAYER, {position: 'absolute'}],
])('%s is what React Native Web calls %j', (name, style) => {
  const [rules] = atomic(style)
  // Released pages leave out the property.
  const [property] = Object.keys(style)
  expect(`.${rules[property].replace(`-${property}`, '')}`).toBe(name)
})

test('margins stand between the items of a row or column, for what has a place in it', () => {
  document.body.innerHTML = `<div class="gap ${ROW.slice(1)}"><i></i><b></b><i style="position: absolute"></i></div>
    <div class="gap"><i></i><u></u></div>`
  const [first, second, layer, top, below] = document.querySelectorAll('i, b, u')
  expect([first, layer, top].map(readRules).join()).not.toMatch(/--(left|top):/)
  expect(readRules(second)).toMatch(/--left: ?10px/)
  expect(readRules(below)).toMatch(/--top: ?10px/)
})

test('a layer has its four sides, and a long text is cut', () => {
  document.body.innerHTML = '<p class="inset cut"></p>'
  const rules = readRules(document.querySelector('p')!)
  for (const side of ['top', 'right', 'bottom', 'left']) expect(rules).toMatch(new RegExp(`${side}: ?0px`))
  expect(rules).toMatch(/overflow-y: ?hidden/)
})

test('a logo is as high as its width and shape say', () => {
  const {style} = document.createElement('p')
  Object.assign(style, {width: '120px', aspectRatio: '1.5'})
  expect(style.height).toBe('80px')
})
