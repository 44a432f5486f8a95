import {Component, type ReactNode} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {log} from '../config/log'
import {endFirstPicture} from '../platform/firstPicture'
import {reloadPage} from '../platform/pageAddress'
import {TvFocusPressable} from '../ui/TvFocusPressable'
import {useTvZoom} from '../ui/useTvZoom'

/** A drawing error takes everything below it off the screen. This page stands there instead, and can start again. */
export class CrashGuard extends Component<{children: ReactNode}, {hasCrashed: boolean}> {
  state = {hasCrashed: false}

  static getDerivedStateFromError() {
    return {hasCrashed: true}
  }

  componentDidCatch(error: unknown) {
    log.error('A screen could not be drawn', error)
    endFirstPicture()
  }

  startAgain = () => {
    this.setState({hasCrashed: false})
    // The page may be of an older version than the server's files.
    reloadPage()
  }

  render() {
    return this.state.hasCrashed ? <CrashPage onStartAgain={this.startAgain} /> : this.props.children
  }
}

function CrashPage({onStartAgain}: {onStartAgain: () => void}) {
  const zoom = useTvZoom()
  return (
    <View style={styles.page}>
      <View style={[styles.content, zoom > 1 && {transform: [{scale: zoom}]}]}>
        <Text role="heading" style={styles.title}>
          Algo salió mal
        </Text>
        <Text style={styles.text}>No se pudo mostrar esta pantalla.</Text>
        {/* What steers the remote's focus went with the screen: it stays where it begins. */}
        <TvFocusPressable
          variant="row"
          hasTVPreferredFocus
          webTvRemote
          accessibilityLabel="Empezar de nuevo"
          onPress={onStartAgain}
          style={styles.button}
        >
          <Text style={styles.label}>Empezar de nuevo</Text>
        </TvFocusPressable>
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  page: {flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24, backgroundColor: '#05070C'},
  content: {alignItems: 'center', gap: 8},
  title: {color: '#F8FAFC', fontSize: 24, fontWeight: '800'},
  text: {color: '#94A3B8', fontSize: 16, textAlign: 'center'},
  button: {marginTop: 16, minHeight: 44, borderRadius: 8, paddingHorizontal: 16, backgroundColor: '#2563eb'},
  label: {color: '#FFFFFF', fontSize: 16, fontWeight: '600'},
})
