export type PictureFormat = 'png' | 'jpeg'

export type OpenedPicture = {
  /** An upright, embedded copy. It is never larger than the picture. */
  embed: (longestSide: number, format: PictureFormat) => Promise<string>
  close: () => void
}

/** Reads a picture at any address that this device or page can open. */
export type OpenPicture = (url: string) => Promise<OpenedPicture>
