import type {FirstPictureModule} from './firstPicture.types'

export const isFirstPictureDrawn: FirstPictureModule['isFirstPictureDrawn'] = () => false

export const readFirstPictureTime: FirstPictureModule['readFirstPictureTime'] = () => undefined

export const endFirstPicture: FirstPictureModule['endFirstPicture'] = () => {}

export const rememberFirstPicture: FirstPictureModule['rememberFirstPicture'] = () => {}
