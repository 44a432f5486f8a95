/** Calls with whether the device reads its screen aloud, and again when that changes. No browser tells. */
export type ListenToScreenReader = (handler: (isOn: boolean) => void) => () => void
