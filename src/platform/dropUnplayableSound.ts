import {canDecodeSound} from './canDecodeSound'

const VARIANT = /#EXT-X-STREAM-INF:.*/g
const rareSound = /^(ac-[34]|ec-3|dts)/i

/**
 * The script player refuses a list that names a sound which the browser can't decode. Where no variant has another
 * one, each is to be had for its picture alone.
 */
export function dropUnplayableSound(list: string, canDecode = canDecodeSound): string {
  const isMute = (codec: string) => rareSound.test(codec) && !canDecode(codec)
  const readCodecs = (variant: string) => (/CODECS="([^"]*)"/.exec(variant)?.[1] ?? '').split(/\s*,\s*/)
  const variants = list.match(VARIANT) ?? []
  if (!variants.every(variant => readCodecs(variant).some(isMute))) return list
  const pictures = variants.map(variant => readCodecs(variant).filter(codec => !isMute(codec)))
  if (variants.length === 0 || pictures.some(codecs => codecs.length === 0)) return list
  return list
    .replace(/#EXT-X-MEDIA:.*TYPE=AUDIO.*/g, '')
    .replace(VARIANT, variant =>
      variant.replace(/CODECS="[^"]*"/, `CODECS="${pictures.shift()}"`).replace(/\bAUDIO="[^"]*",?/, ''),
    )
}
