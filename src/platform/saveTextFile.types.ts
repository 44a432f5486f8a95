/** Gives a text to the user as a file: a download in a browser, the share sheet on a device. */
export type SaveTextFile = (name: string, text: string, mimeType: string) => Promise<void>
