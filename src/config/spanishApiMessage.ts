type Rule = {phrases?: string[]; pattern?: RegExp; text?: string}

const CONNECTION_TEXT = 'No se pudo conectar con el servidor. Compruebe su red y que el backend esté activo.'

/** First match wins; a rule without a text lets the message through as the server wrote it. */
const rules: Rule[] = [
  {pattern: /^$/, text: 'Ocurrió un error. Intente de nuevo.'},
  {
    pattern: /^(?=.*foreign key constraint).*canales_empresa/s,
    text: 'No se pudo guardar el catálogo de canales. Cierre sesión en el panel y vuelva a entrar, o pida al administrador que sincronice la lista desde Developer.',
  },
  {
    phrases: ['foreign key constraint'],
    text: 'La operación fue rechazada: datos incompletos o empresa no válida.',
  },
  {phrases: ['duplicate entry'], text: 'Ese registro ya existe en el sistema.'},
  {
    phrases: [
      'lista iptv',
      'url de la lista',
      'm3u reconocible',
      'formato xtream',
      'compatible con los módulos',
      'descargar la lista iptv',
    ],
  },
  {phrases: ['network', 'failed to fetch', 'no se pudo conectar'], text: CONNECTION_TEXT},
  {phrases: ['cannot query field']},
  {phrases: ['internal_server_error'], text: 'Error interno del servidor. Intente más tarde.'},
  {
    pattern: /^(cannot|unknown column|access denied|connection) /,
    text: 'Error en el servidor. Si continúa, contacte al administrador.',
  },
]

/** The Spanish text that a user sees for a message of the backend; never empty. */
export function spanishApiMessage(message: unknown): string {
  const text = String(message ?? '').trim()
  const folded = text.toLowerCase()
  const rule = rules.find(
    ({phrases, pattern}) => pattern?.test(folded) || phrases?.some(phrase => folded.includes(phrase)),
  )
  return rule?.text ?? text
}
