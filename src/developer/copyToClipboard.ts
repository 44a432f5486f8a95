import {copyText} from '../platform/copyText'
import {appAlert} from '../ui/appAlert'

/** Where nothing can be copied, the operator reads the text off. */
export async function copyToClipboard(text: string): Promise<void> {
  if (text && (await copyText(text))) appAlert('Copiado', 'Contenido copiado al portapapeles.')
  else appAlert('Copiar', text)
}
