/*
 * Tests how a logo address becomes an image source and what the views then draw. The first tests
 * call the source cache directly, where object identity matters, so they compare with `toBe`. The
 * others render the views and look at the first image in the tree, or at its absence.
 */
import {fireEvent, render, screen} from '@testing-library/react-native'
import {StyleSheet} from 'react-native'
import {resolveHomeOverlayLogoSource} from '../config/packagedLogos'
import {BackgroundLogoView} from './BackgroundLogoView'
import {CompanyAccessScreen} from './CompanyAccessScreen'
import {HomeBrandLogo} from './HomeBrandLogo'
import {primeThemeLogoCache, resolveStableLogoSource, themeLogoCacheKey} from './logoSource'

const uri = 'http://a.example/logo.png'
/**
 * Gives undefined both when nothing was rendered and when the tree has no image, so the tests can
 * assert absence without a throw.
 */
const findImage = () => screen.root?.queryAll(node => node.type === 'Image')[0]

test('an unchanged address keeps its image source', () => {
  const source = resolveStableLogoSource(uri, 'a')
  expect(resolveStableLogoSource(` ${uri} `, 'a')).toBe(source)
  // The cache holds one source per key, so the same address under another key is another object.
  expect(resolveStableLogoSource(uri, 'b')).not.toBe(source)
  expect(resolveStableLogoSource('DATA:IMAGE/PNG;base64,AA', 'a')).toBeNull()
  // The inline address was turned down before it reached the cache, so the entry of 'a' is still
  // the first object.
  expect(resolveStableLogoSource(uri, 'a')).toBe(source)
  resolveStableLogoSource('http://a.example/new.png', 'a')
  // The newer address took the place of the old one under this key. Going back to the old address
  // therefore makes a new object.
  expect(resolveStableLogoSource(uri, 'a')).not.toBe(source)
})

test('a theme loses its inline logo and keeps every other', () => {
  const inline = {logoUrl: ' data:image/png;base64,AA'}
  expect(primeThemeLogoCache(inline, 'acme')).toEqual({logoUrl: ''})
  // The inline logo is emptied in a copy; the theme passed in must stay as it was.
  expect(inline.logoUrl).not.toBe('')
  const theme = {logoUrl: uri}
  expect(primeThemeLogoCache(theme, 'acme')).toBe(theme)
  expect([themeLogoCacheKey(' acme '), themeLogoCacheKey('')]).toEqual(['theme:acme', 'theme:global'])
})

test.each([
  ['the theme logo', {logoUrl: uri}, 'acme__x1', {uri}],
  [
    'the packaged logo of its edition',
    {logoUrl: uri},
    'pralumex__x1',
    resolveHomeOverlayLogoSource('pralumextv'),
  ],
  ['a packaged logo when there is none', {}, 'acme__x1', resolveHomeOverlayLogoSource()],
  ['nothing when it is switched off', {logoUrl: uri, logoOverlayEnabled: false}, 'acme__x1', undefined],
])('the player shows %s', async (_, homeTheme, companyKey, source) => {
  await render(<HomeBrandLogo variant="player" homeTheme={homeTheme} companyKey={companyKey} />)
  expect(findImage()?.props.source).toEqual(source)
})

test('the watermark comes when asked for, over the theme its switch', async () => {
  const shell = {width: 1280, height: 720, scaled: (size: number) => size * 2}
  const view = await render(<BackgroundLogoView homeTheme={{logoUrl: uri}} shell={shell} active={false} />)
  expect(findImage()).toBeUndefined()
  await view.rerender(<BackgroundLogoView homeTheme={{logoUrl: uri}} shell={shell} active />)
  // The default size 68 is doubled by `scaled` to 136, and the default 70 percent leaves that
  // unchanged.
  expect(StyleSheet.flatten(findImage()?.props.style)).toMatchObject({width: 136, alignSelf: 'center'})
  // `active` stays on here: the theme's switch has to win over it.
  await view.rerender(<BackgroundLogoView homeTheme={{logoOverlayEnabled: false}} shell={shell} active />)
  expect(findImage()).toBeUndefined()
})

test('an image that does not load gives way to the icon until there is another one', async () => {
  const view = await render(<CompanyAccessScreen title="Sin conexión" imageUrl={uri} />)
  expect(screen.getByText('Sin conexión')).toBeTruthy()
  await fireEvent(findImage()!, 'error')
  expect(findImage()).toBeUndefined()
  await view.rerender(<CompanyAccessScreen title="Sin conexión" imageUrl="http://a.example/other.png" />)
  expect(findImage()).toBeDefined()
})
