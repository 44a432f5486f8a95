/*
 * Shows what a remote's keys do. Presses on the focusable tiles are counted by name in one record,
 * and the hardware key hook feeds a separate list of the latest actions. The two paths never meet,
 * so a key can appear in the list without any tile being pressed.
 */
import {useEffect, useState} from 'react'
import {Text, View} from 'react-native'
import {AppTextInput} from '../AppTextInput'
import type {TvFocusVariant} from '../focusRing'
import {TvFocusable} from '../TvFocusable'
import {TvFocusWrapper} from '../TvFocusWrapper'
import {setTvHardwareKeyHook} from '../tvKeyHooks'
import {galleryStyles} from './galleryStyles'

const variants: TvFocusVariant[] = ['control', 'row', 'grid', 'transport']

export function RemoteSection() {
  const [presses, setPresses] = useState<Record<string, number>>({})
  // Works from the previous record, so two presses before a redraw both count. A name not seen yet
  // starts from 0.
  const count = (name: string) => setPresses(previous => ({...previous, [name]: (previous[name] ?? 0) + 1}))

  const [keys, setKeys] = useState<string[]>([])
  // Registered once for the life of the section. The cleanup puts null back, or the hook would go
  // on setting the state of a section that has left the screen.
  useEffect(() => {
    // Keeps the last 7 and adds the new one, so the line never holds more than 8: with 8 shown,
    // the oldest drops out.
    setTvHardwareKeyHook(action => setKeys(previous => [...previous.slice(-7), action]))
    return () => setTvHardwareKeyHook(null)
  }, [])

  return (
    <View style={galleryStyles.section}>
      <Text style={galleryStyles.heading}>Control remoto</Text>
      <View style={galleryStyles.line}>
        {variants.map(variant => (
          <TvFocusable
            key={variant}
            variant={variant}
            onPress={() => count(variant)}
            accessibilityLabel={variant}
            style={galleryStyles.tile}
          >
            <Text style={galleryStyles.tileText}>
              {variant} {presses[variant] ?? 0}
            </Text>
          </TvFocusable>
        ))}
        <TvFocusable disabled accessibilityLabel="disabled" style={[galleryStyles.tile, {opacity: 0.5}]}>
          <Text style={galleryStyles.tileText}>disabled</Text>
        </TvFocusable>
        <TvFocusWrapper label="wrapper" onPress={() => count('wrapper')} style={galleryStyles.tile}>
          <Text style={galleryStyles.tileText}>wrapper {presses.wrapper ?? 0}</Text>
        </TvFocusWrapper>
      </View>
      <AppTextInput placeholder="Lo que se escribe aquí no llega a las teclas" style={{maxWidth: 420}} />
      <Text style={galleryStyles.tileText}>Teclas: {keys.join(' ')}</Text>
    </View>
  )
}
