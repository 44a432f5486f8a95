import {appAlert} from '../../ui/appAlert'

/** To be read off: nothing goes to the clipboard, which other apps can see. */
export function showText(title: string, text: string) {
  if (text.trim()) appAlert(title, text.trim())
}
