export type AppConfig = {
  companyKey: string
  companyName?: string
  /** The company's other names, as its panel stores them. */
  companyToken?: string | null
  claveEmpresa?: string | null
  tema: string
  logoUrl: string
  mensaje: string
  permitirTvEnVivo: boolean
  permitirSeries: boolean
  permitirPeliculas: boolean
  permitirRadio: boolean
  streamReconnectDelaySec: number
}

export const DEFAULT_CONFIG: Readonly<AppConfig> = {
  companyKey: '',
  tema: 'default',
  logoUrl: '',
  mensaje: 'hola bienvenido a tu app de stream en vivo',
  permitirTvEnVivo: false,
  permitirSeries: false,
  permitirPeliculas: false,
  permitirRadio: false,
  streamReconnectDelaySec: 8,
}
