import type {FormField} from '../../../ui/form/formField.types'
import {pickChanges} from '../../../ui/form/pickChanges'
import type {CompanyService, ServiceInput} from '../companyServices'
import {DEFAULT_ALLOWED_SCREENS, MAX_ALLOWED_SCREENS, normalizeAllowedScreens} from '../screenLimits'

const emptyForm = {
  nombre: '',
  codigo: '',
  screensPerService: DEFAULT_ALLOWED_SCREENS,
  informacion: '',
  observacion: '',
}

/** A service as it is edited. */
export type ServiceForm = typeof emptyForm

export function toServiceForm(service: CompanyService | null): ServiceForm {
  if (!service) return emptyForm
  return {
    nombre: service.nombre,
    codigo: service.codigo ?? '',
    screensPerService: normalizeAllowedScreens(service.screensPerService || null),
    informacion: service.informacion ?? '',
    observacion: service.observacion ?? '',
  }
}

/** What is saved. An inactive service becomes active again with it. */
export function toServiceInput(companyKey: string, form: ServiceForm): ServiceInput {
  return {
    companyKey,
    nombre: form.nombre.trim(),
    codigo: form.codigo.trim() || null,
    screensPerService: form.screensPerService,
    informacion: form.informacion.trim() || null,
    observacion: form.observacion.trim() || null,
    activo: true,
  }
}

/** What was changed of a service since its form was opened. */
export function toServiceChange(companyKey: string, service: CompanyService, form: ServiceForm) {
  const before = {...toServiceInput(companyKey, toServiceForm(service)), activo: service.activo}
  return {...pickChanges(before, toServiceInput(companyKey, form)), companyKey}
}

export const serviceFields: readonly FormField<ServiceForm>[] = [
  {
    name: 'nombre',
    label: 'Nombre del servicio',
    isRequired: true,
    isHalf: true,
    takesFocus: true,
    placeholder: 'Ej. IPTV, Internet activo',
  },
  {
    name: 'codigo',
    label: 'Código (API / CRM)',
    isHalf: true,
    capitals: 'none',
    placeholder: 'Ej. iptv, internet',
  },
  {
    name: 'screensPerService',
    kind: 'chips',
    label: `Pantallas por servicio (1–${MAX_ALLOWED_SCREENS})`,
    options: Array.from({length: MAX_ALLOWED_SCREENS}, (_, index) => ({
      value: index + 1,
      label: String(index + 1),
    })),
  },
  {
    name: 'informacion',
    kind: 'longText',
    label: 'Información del servicio',
    placeholder: 'Descripción breve para el panel y referencia interna',
  },
  {name: 'observacion', kind: 'longText', label: 'Observación (opcional)', placeholder: 'Notas internas'},
]
