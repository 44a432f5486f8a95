/*
 * Takes a new company from the form to the server and turns the outcome into a feedback for the
 * operator. The record and its access mode are two requests in a row; once the first has succeeded
 * the company exists, so trouble with the second is a success with a warning. Form, section,
 * feedback and running flag are kept in the console's state, which outlives the page that started
 * the registration.
 */
import {useRef} from 'react'
import {log} from '../../config/log'
import {isLostChange, LOST_CHANGE} from '../../config/lostChanges'
import {readErrorMessage} from '../../config/readErrorMessage'
import {setClientAuthConfig} from '../../panel/accessMode'
import {useServerChange, useTellUser} from '../../ui/console/serverData'
import {addClient} from '../api/companies'
import {FIRST_PAGE, type RegisterFeedback, useConsoleState} from '../consoleState'
import {buildAuthConfig} from './companyEditor'
import {
  buildNewClient,
  NEW_COMPANY_FORM_DEFAULTS,
  type NewCompanyFormValues,
  validateNewCompanyForm,
} from './newCompany'

/** One registration at a time; its outcome shows wherever the operator is by then. */
export function useRegistration() {
  const [registration, change] = useConsoleState('registration')
  const [list, changeList] = useConsoleState('companyList')
  // A second press may come before the first one is drawn.
  const isRunning = useRef(false)
  const creation = useServerChange('', registerCompany, ['companies', 'statistics'])

  const {tell: tellUser} = useTellUser()
  const tell = (feedback: RegisterFeedback) => {
    change({feedback})
    tellUser(feedback.title, feedback.message)
  }

  const register = async () => {
    // The ref stops a second press at once; the flag in the state also stops one from a page that
    // was left and opened again meanwhile.
    if (isRunning.current || registration.isRunning) return
    const {form} = registration
    change({feedback: null})
    const check = validateNewCompanyForm(form)
    if (!check.ok) {
      const {section, message, label} = check
      change({section})
      return tell({type: 'error', title: 'Datos incompletos', message, label})
    }

    isRunning.current = true
    change({isRunning: true})
    // Both outcomes become a feedback, so a refused request doesn't throw here and the running
    // flags are cleared after it.
    const feedback = await creation.send(form).then(tellRegistered, tellRefused)
    isRunning.current = false
    change({isRunning: false})
    if (feedback.type === 'success') {
      // After an error the form keeps what was typed. `list` is the object from the render of the
      // press, and each change makes a new one, so comparing the two tells whether the list was
      // touched since.
      change({form: NEW_COMPANY_FORM_DEFAULTS, section: 'empresa'})
      // The new company is the first of all: an old search would hide it. One typed meanwhile stays.
      changeList(now => (now === list ? FIRST_PAGE : {}))
    }
    tell(feedback)
  }

  const openSection = (section: string) => change({section, feedback: null})
  return {registration, change, openSection, register}
}

type Registered = Awaited<ReturnType<typeof registerCompany>>

function tellRegistered({name, accessProblem}: Registered): RegisterFeedback {
  if (!accessProblem) {
    return {type: 'success', title: 'Empresa registrada', message: `${name} se guardó correctamente.`}
  }
  // The sentence goes on after the reason and brings its own full stop, so "Sin permiso." goes in
  // as "Sin permiso".
  const reason = accessProblem.replace(/\.$/, '')
  const outcome =
    accessProblem === LOST_CHANGE
      ? 'puede que el modo de acceso no se aplicara. Compruébelo'
      : `el modo de acceso no se aplicó: ${reason}. Puede ajustarlo`
  const message = `${name} se guardó correctamente, pero ${outcome} editando la empresa.`
  return {type: 'success', title: 'Empresa registrada con aviso', message}
}

function tellRefused(error: unknown): RegisterFeedback {
  log.error('addClient error', error)
  const message = readErrorMessage(error, 'Revise los datos e intente de nuevo.')
  if (!isLostChange(error)) return {type: 'error', title: 'No se pudo registrar', message}
  // Nobody knows: the list of companies tells. Pressed again, the server refuses the same panel user.
  const advice = 'Si la empresa ya está en la lista, edítela: falta aplicar su modo de acceso.'
  return {type: 'error', title: 'Sin respuesta', message: `${message} ${advice}`}
}

async function registerCompany(form: NewCompanyFormValues) {
  const client = await addClient(buildNewClient(form))
  const clientKey = client.clientKey?.trim()
  const name = client.name || clientKey || 'Empresa'
  // Without a key no access is sent, and the empty problem leads to the plain success message.
  if (!clientKey) return {name, accessProblem: ''}
  const otherwise = 'No se pudo guardar el modo de acceso'
  // A failure is turned into text here. As a rejection it would end in tellRefused, which would
  // report the stored company as not registered.
  const accessProblem = await setClientAuthConfig(buildAuthConfig(clientKey, form)).then(
    config => (config ? '' : otherwise),
    error => {
      log.warn('setClientAuthConfig', error)
      return readErrorMessage(error, otherwise)
    },
  )
  return {name, accessProblem}
}
