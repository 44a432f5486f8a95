/** Turns the bytes of one text into the text, part by part. What is no UTF-8 becomes "�", or is thrown if `fatal`. */
export type Utf8DecoderClass = new (
  label?: 'utf-8',
  options?: {fatal?: boolean},
) => {
  /** The last call, or one without bytes, leaves `stream` out. */
  decode: (bytes?: Uint8Array, options?: {stream?: boolean}) => string
}
