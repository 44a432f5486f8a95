/*
 * Checks the plain functions behind both forms, without rendering anything. One half follows a
 * stored company through reading, changing and checking; the other takes a filled registration
 * through validation and into what is sent.
 */
import {
  buildAuthConfig,
  buildClientChange,
  checkCompanyValues,
  pickAccessChange,
  readAccessValues,
  readCompanyValues,
} from './companyEditor'
import {buildNewClient, NEW_COMPANY_FORM_DEFAULTS, validateNewCompanyForm} from './newCompany'

/**
 * Leaves out most fields on purpose: readCompanyValues has to fill them with '' or false.
 */
const brumal = {id: 7, name: 'Brumal', contactPhone: '1', panelUsername: 'brumal', permitirRadio: true}

describe('a changed company', () => {
  const before = readCompanyValues(brumal)

  test('sends only what was changed, and no access mode that nobody chose', () => {
    // The mode has no name in this console and becomes null, while its whitelist stays true.
    // Neither may appear in what is sent after a change of phone.
    const unread = {...before, ...readAccessValues({authMode: 'ip_validation', whitelistEnabled: true})}
    const values = {...unread, contactPhone: '2'}
    expect(buildClientChange(7, unread, values)).toEqual({id: 7, contactPhone: '2'})
    expect(pickAccessChange(unread, values)).toBeNull()
    expect(buildClientChange(7, before, before)).toBeNull()
  })

  test('sends an access mode that was chosen, with the lists of that mode alone', () => {
    const values = {...before, authMode: 'login' as const, whitelistEnabled: true}
    // The change reports the whitelist just as the form holds it; only buildAuthConfig below drops
    // it, because login has no lists.
    expect(pickAccessChange(before, values)).toEqual({authMode: 'login', whitelistEnabled: true})
    expect(buildAuthConfig('k', values)).toEqual({
      clientKey: 'k',
      authMode: 'login',
      whitelistEnabled: false,
      blacklistEnabled: false,
    })
  })

  test.each([
    ['both blank', true, {}, ''],
    ['seven characters', true, {panelPassword: '1234567', panelPasswordRepeat: '1234567'}, /8 caracteres/],
    ['only the repetition', true, {panelPasswordRepeat: '12345678'}, 'Las contraseñas no coinciden'],
    ['a cleared user', true, {panelUsername: ' '}, 'El usuario del panel no puede quedar vacío.'],
    ['a new user without a password', false, {panelUsername: 'x'}, /Indique la contraseña/],
    [
      'a password without a user',
      true,
      {panelUsername: '', panelPassword: '12345678', panelPasswordRepeat: '12345678'},
      'Indique el usuario del panel',
    ],
  ])('panel user with %s', (_, hadPanelUser, change, problem) => {
    // The sample company has a panel user, so its name is blanked for the case without one before
    // the row's own change is laid over it.
    const values = {...before, ...(hadPanelUser ? {} : {panelUsername: ''}), ...change}
    // A plain string is compared whole. As a pattern the expected '' would match any message.
    expect(checkCompanyValues(values, hadPanelUser)).toEqual(
      typeof problem === 'string' ? problem : expect.stringMatching(problem),
    )
  })
})

describe('a new company', () => {
  // The blanks are part of the test. ' 123456 ' has 8 characters only with its two blanks, so
  // trimming the password would make the whole form fail.
  const form = {
    ...NEW_COMPANY_FORM_DEFAULTS,
    ...{name: ' Nube ', legalName: 'Nube SL', taxId: 'J-1', fiscalAddress: 'a', legalRepresentation: 'b'},
    ...{contactName: 'c', contactEmail: ' c@nube.example ', contactPhone: '1', address: 'd'},
    ...{panelUsername: 'nu.be-1', panelPassword: ' 123456 ', panelPasswordRepeat: ' 123456 '},
  }

  test.each([
    ['whole', {}, true],
    ['with a name of blanks', {name: ' '}, 'empresa'],
    ['with an address without a dot', {contactEmail: 'c@nube'}, 'contacto'],
    ['with an accent in its user', {panelUsername: 'ñu'}, 'usuario_panel'],
    ['with two passwords', {panelPasswordRepeat: '12345678'}, 'usuario_panel'],
  ])('%s', (_, change, expected) => {
    const check = validateNewCompanyForm({...form, ...change})
    // Gives true for a form that passes, otherwise the section that the first broken rule names.
    expect(check.ok || check.section).toBe(expected)
  })

  test('goes out trimmed but for its password, and never without a module', () => {
    const off = {
      permitirTvEnVivo: false,
      permitirRadio: false,
      permitirSeries: false,
      permitirPeliculas: false,
    }
    const input = buildNewClient({...form, ...off, mensaje: ' '})
    expect(input).toMatchObject({
      ...{name: 'Nube', mensaje: null, panelPassword: ' 123456 ', contactEmail: 'c@nube.example'},
      ...{...off, permitirTvEnVivo: true},
    })
    // The form has 41 values, and six of them stay behind: mode, two lists, repeated password and
    // two about client records. A new field changes this count.
    expect(Object.keys(input)).toHaveLength(35)
  })
})
