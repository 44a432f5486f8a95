import type {FirstPictureModule} from './firstPicture.types'
import {keyValueStore} from './keyValueStore'

const FADE_MS = 240

const find = () => document.getElementById('first-picture')

export const isFirstPictureDrawn: FirstPictureModule['isFirstPictureDrawn'] = () => find()?.hidden === false

export const readFirstPictureTime: FirstPictureModule['readFirstPictureTime'] = () =>
  Number(find()?.dataset.since) || undefined

/** It fades, because the logo underneath may need a moment. */
export const endFirstPicture: FirstPictureModule['endFirstPicture'] = () => {
  const picture = find()
  if (!picture) return
  picture.style.opacity = '0'
  setTimeout(() => picture.remove(), FADE_MS)
}

export const rememberFirstPicture: FirstPictureModule['rememberFirstPicture'] = picture => {
  const {pathname, search} = window.location
  const key = `tovix_first_picture_v1:${pathname}${search}`
  if (picture) keyValueStore.set(key, JSON.stringify(picture))
  else keyValueStore.remove(key)
}
