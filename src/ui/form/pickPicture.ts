import {log} from '../../config/log'
import {readErrorMessage} from '../../config/readErrorMessage'
import {mayReadPhotos, pickImage} from '../../platform/pickImage'
import {appAlert} from '../appAlert'
import {embedPicture} from './embedPicture'
import type {PictureRule} from './formField.types'

/** The one road for every picture that a user picks: the answer can be saved as it is. Null when there is none. */
export async function pickPicture(rule?: PictureRule): Promise<string | null> {
  const url = await openLibrary(rule)
  if (!url) return null
  try {
    const picture = await embedPicture(url, rule)
    if (!picture) {
      appAlert('Archivo demasiado grande', 'Use una imagen menor a 2 MB o pegue una URL https.')
    }
    return picture
  } catch (error) {
    log.warn('pickPicture', error)
    appAlert('Error', 'No se pudo procesar la imagen. Intente otra foto o pegue una URL https.')
    return null
  }
}

async function openLibrary(rule?: PictureRule) {
  try {
    if (await mayReadPhotos()) return await pickImage(rule?.aspect)
    appAlert('Permiso necesario', 'Permita el acceso a fotos para elegir la imagen desde la galería.')
  } catch (error) {
    appAlert('No se pudo abrir la galería', readErrorMessage(error))
  }
  return null
}
