import {registerRootComponent} from 'expo'
import {Text} from 'react-native'

/** The least that a page of this framework can show: what a start takes is measured against it. */
registerRootComponent(() => <Text>Bare</Text>)
