/** One key of a remote or a keyboard, the same on every platform. */
export type HardwareKeyEvent = {
  /** The key's name, such as "up", "select", "playPause" or "digit7". */
  eventType?: string
  /** 1 is a release; anything else is a press. */
  eventKeyAction?: number
  /** Android's key code. Browsers give none: their codes mean other keys. */
  keyCode?: number
  /** The key is held down and reports again. */
  isRepeat?: boolean
}

/** What a browser's keyboard event tells about its key. */
export type WebKey = {key?: string; keyCode?: number; nativeEvent?: {key?: string; keyCode?: number}}

export type HardwareKeys = {
  /**
   * The handler answers true when it used the key. In a browser an arrow that nobody used then moves the focus, as
   * the system of a television does by itself. Of keys aimed at a text field the handler hears the release alone: the press may have opened it.
   */
  listenToHardwareKeys: (
    handler: (event: HardwareKeyEvent) => boolean,
    nameWebKey: (key: WebKey) => string | undefined,
  ) => () => void
  /** Browsers press a button again and again while Enter is held down on it. For the whole life of the app. */
  stopRepeatedPresses: () => void
}
