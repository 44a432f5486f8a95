/*
 * Builds the sample companies from a table of rows with a key, a name and optional extras.
 * makeSampleCompanies takes a row through fixed steps: the record with its addresses, then dates,
 * panel password and access mode, then the look, the catalogue and finally the row's own fill. The
 * order matters, because syncCatalog reads the addresses and module switches set by the profile,
 * and fill may replace what earlier steps made. Ids follow the position in the table, so a row
 * inserted in the middle renumbers those after it.
 */
import {pad, range} from '../source/entryMakers'
import {getSampleList} from '../source/sampleLists'
import type {Company, CompanyProfile, TvLogin} from './company.types'
import {changeLook} from './look'
import {makeCompany, makeNotice, newId} from './newCompany'
import {makeCustomersWithLogins} from './sampleCustomers'
import {fillNubera} from './sampleNubera'
import {makePlays} from './samplePlays'
import {syncCatalog} from './syncCatalog'

export const samplePassword = 'demo1234'

interface Sample {
  /**
   * Also the stem of clientKey and companyToken, the panel's user name and, unless claveEmpresa is
   * given, that code too. It must be unique, since findCompany takes the first match.
   */
  key: string
  name: string
  claveEmpresa?: string
  /**
   * Name of a sample list, which goes into the playlist and guide addresses as `username`. Without
   * it the company has neither address and no catalogue.
   */
  list?: string
  authMode?: string
  /**
   * False leaves the company without a panel user, principal name and password; leaving it out
   * gives all three.
   */
  panel?: false
  profile?: Partial<CompanyProfile>
  /**
   * Takes the origin because logo and channel addresses inside a look are absolute.
   */
  look?: (origin: string) => Record<string, unknown>
  /**
   * Runs last, on a company that already has its look and catalogue.
   */
  fill?: (company: Company, origin: string) => void
}

const samples: Sample[] = [
  {
    key: 'brumal',
    name: 'Brumal TV',
    list: 'brumal',
    profile: {city: 'Brumal', country: 'España', contactEmail: 'hola@brumal.example', mensaje: 'Bienvenido'},
    look: origin => ({
      appName: 'Brumal TV',
      welcomeText: 'Bienvenido a Brumal TV',
      secondaryText: 'La televisión de la costa',
      primaryColor: '#1D8A99',
      secondaryColor: '#0B1D26',
      backgroundColor: '#06121A',
      textColor: '#EAF6F8',
      logoUrl: `${origin}/art/brumal-logo.png`,
      launcherModulesJson: JSON.stringify({
        live: {label: 'Televisión', helper: 'Todos los canales en directo', color: '#1d8a99'},
        movie: {label: 'Cine', color: '#b5473c'},
        series: {label: 'Series', color: '#6a4c93'},
        radio: {label: 'Radio', helper: 'Música y compañía', color: '#c98b2b'},
      }),
      liveCategoriesJson: JSON.stringify(makeLiveCategories(origin)),
      splashThemeJson: JSON.stringify({
        useMainLogo: true,
        splashBackgroundColor: '#06121A',
        splashSpinnerColor: '#1D8A99',
        splashTextColor: '#EAF6F8',
        splashText: 'Preparando tu televisión…',
        splashLogoUrl: '',
        logoSize: 0,
      }),
    }),
    fill: (company, origin) => {
      company.notices.push(
        makeNotice(company, 'Nuevos canales regionales', {
          body: 'Ñandú TV, Nube TV y Oeste TV ya están en tu lista.',
        }),
      )
      company.provider.answers = false
      // This company keeps the default open mode, so its plays belong to a single viewer without a
      // name.
      company.plays = makePlays(getSampleList('brumal')!.entries, [null], origin)
    },
  },
  {
    key: 'nubera',
    name: 'Nubera Play',
    list: 'nubera',
    authMode: 'login',
    profile: {permitirRadio: false, city: 'Nubera', country: 'España', contactEmail: 'hola@nubera.example'},
    look: origin => ({
      appName: 'Nubera Play',
      welcomeText: 'Hola de nuevo',
      primaryColor: '#7A5CFA',
      secondaryColor: '#15122B',
      backgroundColor: '#0C0A1A',
      textColor: '#F1EEFF',
      logoUrl: `${origin}/art/nubera-logo.png`,
      loginThemeJson: JSON.stringify({
        enabled: true,
        inheritColors: false,
        appName: 'Nubera Play',
        titleTv: 'Entra en Nubera',
        subtitleTv: 'Con el usuario de tu contrato',
        pageBgColor: '#0C0A1A',
        cardBgColor: '#15122B',
        accentColor: '#7A5CFA',
        buttonColor: '#7A5CFA',
        submitLabelTv: 'Entrar',
        helpModalText: 'Llama al 900 000 000 y te enviamos tus datos.',
      }),
    }),
    fill: fillNubera,
  },
  {
    key: 'cercana',
    name: 'Cercana Fibra',
    list: 'nubera',
    authMode: 'whitelist',
    profile: {permitirPeliculas: false, geofencingIpActivo: true},
    look: () => ({appName: 'Cercana Fibra', primaryColor: '#2E7D32', backgroundColor: '#071008'}),
    fill: company => {
      company.whitelistEnabled = true
      // One IPv4 and one IPv6 range, so that both forms occur in the sample data.
      for (const entry of ['203.0.113.0/24', '2001:db8::/64']) {
        company.authEntries.push({id: newId(company), entry, listType: 'whitelist'})
      }
    },
  },
  {
    key: 'pausa',
    name: 'Pausa TV',
    list: 'nubera',
    profile: {maintenanceModeActive: true},
    look: () => ({appName: 'Pausa TV', secondaryColor: '#FFFFFF', textColor: '#FFFFFF'}),
  },
  {key: 'vacia', name: 'Vacía TV'},
  {
    key: 'grande',
    name: 'Grande Telecom',
    list: 'grande',
    look: () => ({appName: 'Grande Telecom', primaryColor: '#C2410C'}),
    fill: company => {
      // Most who start the backend never look at them.
      const make = () => makeCustomersWithLogins(company, 50_000)
      // Both lists must come from one run. The logins point to their customers by customerKey and
      // draw 49,900 ids from the company's counter, so a second run would give the same people new
      // login ids.
      let made: ReturnType<typeof make> | undefined
      const read = () => {
        made ??= make()
        return made
      }
      company.customers = () => read().customers
      // Turns the plain field into one that builds on first read, while other code goes on using
      // company.logins as before. The setter is needed because assigning to a property with just a
      // getter throws in a module.
      Object.defineProperty(company, 'logins', {
        get: () => read().logins,
        set: (logins: TvLogin[]) => {
          // Assigning builds the lists first if need be, so that the customers stay available
          // beside the new logins.
          read().logins = logins
        },
      })
    },
  },
  {
    key: 'antigua',
    name: 'Antigua TV',
    claveEmpresa: 'ANT-007',
    list: 'nubera',
    look: () => ({appName: 'Antigua TV', primaryColor: '#8A6D3B'}),
    fill: company => {
      company.isOlder = true
    },
  },
  ...range(18).map(
    (number): Sample => ({
      key: `filial${pad(number)}`,
      name: `Filial ${pad(number)}`,
      panel: number === 1 ? false : undefined,
    }),
  ),
]

function makeLiveCategories(origin: string) {
  const channels = getSampleList('brumal')!.entries.filter(({kind}) => kind === 'live')
  // Channels are named by their full stream address in lower case, the same form in which
  // shownEntries looks up a company's own logos.
  const keysOf = (wanted: typeof channels) => wanted.map(({path}) => (origin + path).toLowerCase())
  const category = (id: string, name: string, wanted: typeof channels) => ({
    id,
    name,
    system: false,
    channelKeys: keysOf(wanted),
  })
  const inGroup = (name: string) => channels.filter(({group}) => group === name)
  // The anchors keep `Canal 1` from also picking `Canal 10` or `Canal 19`.
  const selection = channels.filter(({name}) => /^(Satélite [123]|Canal (1|12|25)|Ñandú TV)$/.test(name))
  return {
    version: 1,
    playlistHasCategories: true,
    userConfigured: true,
    categories: [
      {id: 'todos-los-canales', name: 'Todos los canales', system: true},
      category('seleccion', 'Selección', selection),
      category('noticias', 'Noticias', inGroup('Noticias')),
      category('deportes', 'Deportes', inGroup('Deportes')),
      category('cultura-y-musica', 'Cultura y música', [...inGroup('Cultura'), ...inGroup('Música')]),
    ],
  }
}

export function makeSampleCompanies(origin: string): Company[] {
  // One day before now. Each further row is a day older, so the third company dates from three
  // days ago and the table runs from newest to oldest.
  const newest = Date.now() - 86_400_000
  return samples.map((sample, index) => {
    const {key, name, list, authMode = 'open', look, fill} = sample
    const suffix = key === 'antigua' ? 7 : 1
    // The addresses must keep the shape that findListByAddress understands: the list's name as
    // `username` and `demo` as password. The row's profile is spread last and can replace any
    // value here.
    const company = makeCompany(index + 1, {
      clientKey: `${key}__c${suffix}`,
      companyToken: `${key}__t${suffix}`,
      claveEmpresa: sample.claveEmpresa ?? key,
      name,
      panelUsername: sample.panel === false ? null : key,
      panelPrincipalName: sample.panel === false ? null : `Equipo de ${name}`,
      iptvPlaylistUrl: list
        ? `${origin}/get.php?username=${list}&password=demo&type=m3u_plus&output=hls`
        : null,
      epgUrl: list ? `${origin}/xmltv.php?username=${list}&password=demo` : null,
      iptvListFormat: list ? 'auto' : null,
      ...sample.profile,
    })
    // Replaces the present time that makeCompany put in both fields.
    company.createdAt = company.updatedAt = new Date(newest - index * 86_400_000).toISOString()
    company.panelPassword = sample.panel === false ? null : samplePassword
    // Set here and not through the profile, because makeCompany writes its own authMode and
    // panelPassword over whatever the profile says.
    company.authMode = authMode
    if (look) changeLook(company, look(origin))
    // The kinds of content are settled at this point. A module that should be off has to be
    // switched off in the profile, as films are for `cercana`; doing it in fill would come too
    // late for the catalogue.
    if (list) syncCatalog(company, origin)
    fill?.(company, origin)
    return company
  })
}
