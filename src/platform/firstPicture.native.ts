import type {FirstPictureModule} from './firstPicture.types'

export const isFirstPictureDrawn: FirstPictureModule['isFirstPictureDrawn'] = () => false

export const endFirstPicture: FirstPictureModule['endFirstPicture'] = () => {}

export const rememberFirstPicture: FirstPictureModule['rememberFirstPicture'] = () => {}
