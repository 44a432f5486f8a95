import type {FillOldStyles} from './fillOldStyles.types'

/** React Native Web's own names, which a newer version may change. */
export const ROW = '.r-18u37iz'
export const WRAP = '.r-1w6e6rj'
export const CENTRED = '.r-1awozwy'
export const LAYER = '.r-u8s1d'
const ITEM = `:not(${LAYER}):not([style*=absolute])`
const INLINE_ROW = '[style*="direction: row"]'

/** What an element says of its own margins comes later and wins. */
const MARGIN =
  '--top:0px;--right:0px;--bottom:0px;--left:0px;--pull-x:0px;--pull-y:0px;margin:var(--top) ' +
  'calc(var(--right) - var(--pull-x)) calc(var(--bottom) - var(--pull-y)) var(--left)'

export const fillOldStyles: FillOldStyles = () => {
  if (typeof CSS === 'undefined' || CSS.supports('overflow', 'clip')) return
  const {insertRule} = CSSStyleSheet.prototype
  const knowsGaps = CSS.supports('inset', '0') || CSS.supports('appearance', 'none')
  const addGap = knowsGaps ? undefined : drawGaps()
  CSSStyleSheet.prototype.insertRule = function (rule, at) {
    let known = rule
      .replace(/([{;])inset:([^;}]+)/, '$1top:$2;right:$2;bottom:$2;left:$2')
      .replace(/:clip\b/g, ':hidden')
    if (addGap) {
      known = known.replace(/^(\.css-.*[{;])margin:0px/, `$1${MARGIN}`)
      const [, box, axis, gap] = /^(\..*?){(row-|column-)?gap:([\d.]+px)/.exec(rule) ?? []
      if (gap) addGap(box, gap, axis)
    }
    return insertRule.call(this, known, at)
  }

  fillInline('inset', (style, side) =>
    Object.assign(style, {top: side, right: side, bottom: side, left: side}),
  )
  fillInline('aspectRatio', (style, ratio) => {
    const width = /^([\d.]+)px$/.exec(style.width)?.[1]
    if (width) style.height = `${Number(width) / Number(ratio)}px`
    else style.width = '100%'
  })
}

/** What an element's own style says. */
function fillInline(name: string, write: (style: CSSStyleDeclaration, value: string) => void) {
  if (name in document.documentElement.style) return
  Object.defineProperty(CSSStyleDeclaration.prototype, name, {
    set(this: CSSStyleDeclaration, value: string) {
      write(this, value)
    },
  })
}

/** Margins take the gaps' place. */
function drawGaps() {
  const {sheet} = document.head.appendChild(document.createElement('style'))
  const add = (boxes: string, values: string) =>
    sheet?.insertRule(`${boxes}{${values}}`, sheet.cssRules.length)
  // A button is no flex box there, but holds one, which is only as wide as its content where that is centred.
  const isColumn = `:not(${ROW}):not(${INLINE_ROW})`
  add('button>*', 'align-self:var(--align,auto)')
  add(
    `button${CENTRED}${isColumn},button[style*="align-items: center"]${isColumn}`,
    '--align:center;align-items:stretch!important',
  )
  const following = `>${ITEM}~${ITEM}`
  const addGap = (box: string, gap: string, axis?: string) => {
    if (axis !== 'row-') {
      add(`${box}${ROW}${following},${box}${INLINE_ROW}${following}`, `--left:${gap}`)
      add(`${box}${WRAP}>*`, `--left:0px!important;--right:${gap}`)
      add(`${box}${WRAP}`, `--pull-x:${gap}`)
    }
    if (axis !== 'column-') {
      add(`${box}${isColumn}${following}`, `--top:${gap}`)
      add(`${box}${WRAP}>*`, `--bottom:${gap}`)
      add(`${box}${WRAP}`, `--pull-y:${gap}`)
    }
  }

  const inlineGaps = new Set<string>()
  Object.defineProperty(CSSStyleDeclaration.prototype, 'gap', {
    set(this: CSSStyleDeclaration, value: string) {
      const gap = value && `${Math.round(Number.parseFloat(value))}px`
      this.setProperty('gap', gap)
      if (!gap || inlineGaps.has(gap)) return
      inlineGaps.add(gap)
      addGap(`[style*="gap: ${gap}"]`, gap)
    },
  })
  return addGap
}
