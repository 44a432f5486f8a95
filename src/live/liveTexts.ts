/** What tells a section of channels from one of stations. */
export const liveTexts = {
  live: {
    heroPill: 'EN VIVO',
    listHeading: 'Canales',
    countLabel: 'canales',
    oneLabel: 'canal',
    fallbackSubtitle: 'TV en vivo',
    search: 'Buscar canal',
    icon: 'tv-outline',
  },
  radio: {
    heroPill: 'RADIO',
    listHeading: 'Emisoras',
    countLabel: 'emisoras',
    oneLabel: 'emisora',
    fallbackSubtitle: 'Radio',
    search: 'Buscar emisora',
    icon: 'radio-outline',
  },
}

/**
 * Taken from the `live` entry alone. Its values have the type string rather than their exact
 * texts, so the `radio` entry fits as long as it has the same keys.
 */
export type LiveTexts = (typeof liveTexts)['live']
