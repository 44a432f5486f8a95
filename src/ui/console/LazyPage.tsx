import {type ComponentType, useEffect, useState} from 'react'
import {ActivityIndicator, StyleSheet, Text, View} from 'react-native'
import {log} from '../../config/log'
import {CustomButton} from '../CustomButton'
import type {LoadPage} from './console.types'

const loadedPages = new WeakMap<LoadPage, ComponentType>()

/** A page whose code comes when it is first opened. */
export function LazyPage({load}: {load: LoadPage}) {
  const [Page, setPage] = useState(() => loadedPages.get(load))
  const [hasFailed, setHasFailed] = useState(false)

  useEffect(() => {
    if (Page || hasFailed) return
    load().then(
      page => {
        loadedPages.set(load, page)
        setPage(() => page)
      },
      error => {
        log.warn('LazyPage', error)
        setHasFailed(true)
      },
    )
  }, [load, Page, hasFailed])

  if (Page) return <Page />
  if (!hasFailed) return <ActivityIndicator style={styles.wait} size="large" color="#64748b" />
  return (
    <View style={styles.wait}>
      <Text style={styles.text}>No se pudo cargar esta sección. Compruebe su conexión.</Text>
      <CustomButton title="Reintentar" onPress={() => setHasFailed(false)} />
    </View>
  )
}

const styles = StyleSheet.create({
  wait: {alignItems: 'center', gap: 16, paddingVertical: 64},
  text: {color: '#475569', fontSize: 15, textAlign: 'center'},
})
