import {Component, type ReactNode} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {log} from '../config/log'
import {endFirstPicture} from '../platform/firstPicture'
import {reloadPage} from '../platform/pageAddress'
import {AppPrimaryButton} from '../ui/AppPrimaryButton'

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
    if (!this.state.hasCrashed) return this.props.children
    return (
      <View style={styles.page}>
        <Text role="heading" style={styles.title}>
          Algo salió mal
        </Text>
        <Text style={styles.text}>No se pudo mostrar esta pantalla.</Text>
        <AppPrimaryButton title="Empezar de nuevo" onPress={this.startAgain} />
      </View>
    )
  }
}

const styles = StyleSheet.create({
  page: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    padding: 24,
    backgroundColor: '#05070C',
  },
  title: {color: '#F8FAFC', fontSize: 24, fontWeight: '800'},
  text: {color: '#94A3B8', fontSize: 16, textAlign: 'center'},
})
