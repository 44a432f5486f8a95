import {Platform} from 'react-native'
import type {Device} from './device.types'

export const isBrowser: Device['isBrowser'] = false

export const isTvDevice: Device['isTvDevice'] = () => Platform.isTV === true

export const isForceTvPreview: Device['isForceTvPreview'] = () => false

export const clearForceTvPreview: Device['clearForceTvPreview'] = () => {}
