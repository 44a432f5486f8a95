import {Platform} from 'react-native'
import type {Device} from './device.types'

export const isBrowser: Device['isBrowser'] = false

export const os: Device['os'] = Platform.OS === 'ios' ? 'ios' : 'android'

export const userAgent: Device['userAgent'] = ''

export const isTvDevice: Device['isTvDevice'] = () => Platform.isTV === true

export const isForceTvPreview: Device['isForceTvPreview'] = () => false

export const clearForceTvPreview: Device['clearForceTvPreview'] = () => {}
