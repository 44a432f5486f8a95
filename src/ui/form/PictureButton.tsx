import {useState} from 'react'
import {CustomButton} from '../CustomButton'
import type {PictureRule} from './formField.types'
import {pickPicture} from './pickPicture'

type PictureButtonProps = {
  onPick: (picture: string) => void
  rule?: PictureRule
  label?: string
  disabled?: boolean
}

/** Hands over pictures that can be saved as they are. */
export function PictureButton({onPick, rule, label = 'Cargar imagen', disabled = false}: PictureButtonProps) {
  const [isBusy, setIsBusy] = useState(false)
  const pick = async () => {
    setIsBusy(true)
    const picture = await pickPicture(rule)
    setIsBusy(false)
    if (picture) onPick(picture)
  }
  return <CustomButton title={isBusy ? 'Cargando…' : label} disabled={disabled || isBusy} onPress={pick} />
}
