/** The company's notices; the rest are titles to go on with, and news of the account. */
export const isInAppLauncherNotification = (id: unknown) => String(id ?? '').startsWith('n-')
