/*
 * Fills one sample company with everything a busy customer base has: services, users, screens,
 * devices, notices, viewing history and a CRM link. fillNubera is the way in and runs once on a
 * company whose module switches are already set. It adds the services first, because addUsers ties
 * affiliations to the first of them, and then joins the named users with a long run of generated
 * customers. Most records take their ids from the company's shared counter, so moving a step
 * changes the ids that follow.
 */
import {pad} from '../source/entryMakers'
import {getSampleList} from '../source/sampleLists'
import type {Company, DeviceSession, TvLogin} from './company.types'
import {makeCustomer, makeLogin, makeNotice, newId} from './newCompany'
import {makeCustomers} from './sampleCustomers'
import {makePlays} from './samplePlays'
import {isModuleOn} from './syncCatalog'

const dayMs = 86_400_000

/** Local time without a zone, as the panel writes it. */
function localTime(ms: number) {
  // These getters answer in the machine's own zone, as scheduleStatusOf reads such a text. The UTC
  // text of toISOString, cut of its zone, would shift the moment by the zone's offset.
  const at = new Date(ms)
  // Months count from 0, hence the added one.
  const date = [at.getFullYear(), at.getMonth() + 1, at.getDate()].map(part => pad(part)).join('-')
  return `${date}T${[at.getHours(), at.getMinutes(), at.getSeconds()].map(part => pad(part)).join(':')}`
}

/**
 * The session began two hours ago, a twelfth of a day. An infinite last-seen time is later than
 * any cutoff, so the sample never grows stale by age.
 */
function makeSampleDevice(company: Company, login: TvLogin, deviceId: string, label: string): DeviceSession {
  return {
    id: newId(company),
    deviceId,
    login,
    screen: null,
    label,
    type: 'Android TV',
    ip: '198.51.100.20',
    userAgent: null,
    channel: 'Nubera 1',
    codec: 'H.264',
    startedAtMs: Date.now() - dayMs / 12,
    lastSeenMs: Number.POSITIVE_INFINITY,
  }
}

function addUsers(company: Company) {
  // Needs the services in place with IPTV first; with an empty list, reading its id in units would
  // throw.
  const [iptv] = company.services
  // Draws an id on each call, which happens while the table below is built and so before the first
  // customer gets an id.
  const units = (quantity: number) => [{id: newId(company), serviceId: iptv.id, quantity}]
  const users: Record<string, {name: string; login: Partial<TvLogin>; status?: string; screens?: string[]}> =
    {
      ana: {name: 'Ana Robles', login: {affiliations: units(1)}, screens: ['Sala', 'Cocina']},
      beto: {name: 'Beto Luna', login: {manualLimit: 1, passwordReadable: true}, status: 'suspended'},
      carla: {name: 'Carla Ríos', login: {}, screens: ['Sala', 'Dormitorio', 'Terraza']},
      david: {name: 'David Soler', login: {manualLimit: 2}},
      josé: {name: 'José Peña', login: {affiliations: units(2)}},
    }
  const now = new Date().toISOString()

  const customers = Object.entries(users).map(
    ([usuarioCi, {name, login, status = 'active', screens = []}]) => {
      // The id is drawn before the document number is worked out, so the counter already stands at
      // this customer's number. With number 6 the document is 40,000,000 + 6 × 1111 = 40006666.
      const customer = makeCustomer(newId(company), name, {
        username: usuarioCi,
        email: `${usuarioCi.replace('é', 'e')}@example.com`,
        documentNumber: String(40_000_000 + company.lastNumber * 1111),
        plan: 'Hogar',
        status,
      })
      const {customerKey} = customer
      // The customerKey is what leads from a login to its customer, for example when a notice
      // names a document number. The user's own login fields come last and win.
      const made = makeLogin(company, usuarioCi, {
        nombreClienteUsuario: name,
        password: 'demo1234',
        customerKey,
        ...login,
      })
      company.logins.push(made)
      for (const nombrePantalla of screens) {
        const id = newId(company)
        company.screens.push({
          id,
          login: made,
          nombrePantalla,
          dispositivo: null,
          creadoEn: now,
          actualizadoEn: now,
        })
      }
      return customer
    },
  )
  // A login without a customer or a password. It isn't among the customers returned, so lookups
  // through customerKey have to cope with finding none.
  company.logins.push(makeLogin(company, 'Juan', {nombreClienteUsuario: 'Juan'}))

  const david = company.logins.find(({usuarioCi}) => usuarioCi === 'david')!
  // Two sessions, as many as david's manualLimit.
  company.devices.push(
    makeSampleDevice(company, david, 'muestra-david-1', 'Salón'),
    makeSampleDevice(company, david, 'muestra-david-2', 'Oficina'),
  )
  return customers
}

export function fillNubera(company: Company, origin: string) {
  const now = Date.now()
  const createdAt = new Date(now).toISOString()
  // Spread first into each service, so that a service's own values win, such as `activo: false`
  // for Cable.
  const service = {
    codigo: null,
    observacion: null,
    informacion: null,
    activo: true,
    createdAt,
    updatedAt: createdAt,
  }
  company.services.push(
    {...service, id: newId(company), nombre: 'IPTV', codigo: 'IPTV', screensPerService: 3},
    {...service, id: newId(company), nombre: 'Internet', codigo: 'NET', screensPerService: 1},
    {...service, id: newId(company), nombre: 'Cable', codigo: 'CAB', screensPerService: 2, activo: false},
  )

  const owners = addUsers(company)
  // Counts the generated customers, not the named users. Number 1 gets a text with quotes, a comma
  // and a line break, 2 to 26 the first zone (25 customers), 27 to 476 the second (450), and the
  // rest no note.
  const noteOf = (number: number) => {
    if (number === 1) return 'Paga en efectivo, pide "factura"\ny llama antes de visitar'
    if (number <= 26) return 'Torre Norte'
    return number <= 476 ? 'Zona Sur' : null
  }
  // Five named users and 2595 generated customers make 2600.
  const customers = [...owners, ...makeCustomers(company, 2600 - owners.length, noteOf)]
  // Takes the place of the empty list from makeCompany. The array is built once, so changes to it
  // last between calls.
  company.customers = () => customers

  // Answers an object to spread over a notice, whose createdAt would otherwise be the present
  // time. 1440 minutes are a day.
  const ago = (minutes: number) => ({createdAt: new Date(now - minutes * 60_000).toISOString()})
  // At the start ana sees five of these seven and other viewers four: one is addressed to her, one
  // is still scheduled and one has expired. A set readAt doesn't hide a notice in noticesFor.
  company.notices.push(
    makeNotice(company, 'Estreno del mes', {
      ...ago(5),
      notificationType: 'promo',
      body: 'Valle Escondido, ya disponible.',
      imageUrl: '/art/estreno-wide.png',
    }),
    makeNotice(company, 'Tu factura está lista', {
      ...ago(50),
      notificationType: 'alert',
      body: 'Vence el viernes.',
      usuarioCi: 'ana',
    }),
    makeNotice(company, 'Consulta la guía de canales', {
      ...ago(180),
      notificationType: 'link',
      linkUrl: `${origin}/api/docs`,
      linkLabel: 'Abrir',
    }),
    makeNotice(company, 'Bienvenido a Nubera Play', {...ago(2 * 1440), body: 'Gracias por acompañarnos.'}),
    makeNotice(company, 'Cambio de horario', {...ago(3 * 1440), readAt: new Date(now - dayMs).toISOString()}),
    makeNotice(company, 'Corte programado', {...ago(60), publishAt: localTime(now + dayMs)}),
    makeNotice(company, 'Oferta de noviembre', {...ago(20 * 1440), expiresAt: localTime(now - dayMs)}),
  )
  company.provider.streams.push(
    {usuarioCi: 'ANA', channelName: 'Nubera 2', count: 1},
    {usuarioCi: 'david', channelName: null, count: 2},
  )
  // Leaves out what the company has switched off. Radio is off here, so makePlays finds no radio
  // entries and skips those turns.
  const watched = getSampleList('nubera')!.entries.filter(({kind}) => isModuleOn(company, kind))
  company.plays = makePlays(watched, ['ana', 'beto', 'carla', 'david', 'josé'], origin)
  company.integration = {
    mode: 'webhook',
    crm: {crmLabel: 'CRM de muestra', active: true, inboundApiKey: 'muestra-nubera-0001'},
    json: null,
  }
}
