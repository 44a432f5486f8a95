import {Pressable, StyleSheet, Text, View} from 'react-native'
import type {TableColumn} from '../../../ui/console/console.types'
import {DataTable} from '../../../ui/console/DataTable'
import {useShell} from '../../../ui/shellContext'
import type {CompanyService} from '../companyServices'
import {CR_COLORS, customerRegistryStyles} from '../registryLook'
import {DEFAULT_ALLOWED_SCREENS} from '../screenLimits'

type ServiceListProps = {
  services: readonly CompanyService[]
  editedId?: number
  /** On its way out of the catalogue. */
  isDeleting: (id: number) => boolean
  onEdit: (service: CompanyService) => void
  onDelete: (service: CompanyService) => void
}

/** All services: a table where there is room for one, else cards. */
export function ServiceList({services, editedId, ...actions}: ServiceListProps) {
  const {width} = useShell()
  const pickSurface = ({id, activo}: CompanyService) =>
    id === editedId ? styles.edited : !activo && styles.inactive

  if (width >= 768) {
    return (
      <DataTable
        columns={listColumns(actions, width < 900)}
        rows={services}
        rowKey={({id}) => String(id)}
        rowStyle={pickSurface}
        pager={null}
      />
    )
  }
  return (
    <View role="list" style={styles.cards}>
      {services.map(service => (
        <View key={service.id} role="listitem" style={[styles.card, pickSurface(service)]}>
          <Names {...service} />
          <Text style={styles.text}>
            Código: {service.codigo || '—'} · {countScreens(service)} pantalla(s)/servicio ·{' '}
            <Text style={service.activo ? styles.active : styles.paused}>{nameStatus(service)}</Text>
          </Text>
          {!!service.observacion && <Text style={styles.note}>{service.observacion}</Text>}
          <Links {...{service}} {...actions} />
        </View>
      ))}
    </View>
  )
}

const countScreens = ({screensPerService}: CompanyService) => screensPerService || DEFAULT_ALLOWED_SCREENS
const nameStatus = ({activo}: CompanyService) => (activo ? 'Activo' : 'Inactivo')

type Actions = Pick<ServiceListProps, 'isDeleting' | 'onEdit' | 'onDelete'>

/** In a tight table all but the names are as wide as their words. */
const listColumns = (actions: Actions, isTight: boolean): TableColumn<CompanyService>[] => [
  {key: 'name', title: 'Servicio', flex: 2.2, render: service => <Names {...service} />},
  {
    key: 'code',
    title: 'Código API',
    width: isTight ? 78 : undefined,
    render: ({codigo}) => (
      <Text numberOfLines={1} style={styles.text}>
        {codigo || '—'}
      </Text>
    ),
  },
  {
    key: 'screens',
    title: 'Pantallas',
    flex: 0.9,
    width: isTight ? 108 : undefined,
    render: service => (
      <Text style={[customerRegistryStyles.pill, styles.badge]}>{countScreens(service)}</Text>
    ),
  },
  {
    key: 'status',
    title: 'Estado',
    width: isTight ? 100 : undefined,
    render: service => (
      <Text style={[customerRegistryStyles.pill, service.activo ? styles.activeChip : styles.pausedChip]}>
        {nameStatus(service)}
      </Text>
    ),
  },
  {
    key: 'actions',
    title: 'Acciones',
    width: isTight ? 104 : undefined,
    align: 'right',
    render: service => <Links isRight {...{service}} {...actions} />,
  },
]

function Names({nombre, informacion}: CompanyService) {
  return (
    <View>
      <Text numberOfLines={2} style={styles.name}>
        {nombre}
      </Text>
      {!!informacion && (
        <Text numberOfLines={2} style={styles.information}>
          {informacion}
        </Text>
      )}
    </View>
  )
}

type LinksProps = Actions & {service: CompanyService; isRight?: boolean}

function Links({service, isRight = false, isDeleting, onEdit, onDelete}: LinksProps) {
  const isGoing = isDeleting(service.id)
  return (
    <View style={[styles.links, isRight && styles.right]}>
      <Pressable
        role="button"
        aria-label={`Editar ${service.nombre}`}
        onPress={() => onEdit(service)}
        style={styles.link}
      >
        <Text style={styles.edit}>Editar</Text>
      </Pressable>
      <Pressable
        role="button"
        aria-label={`Eliminar ${service.nombre}`}
        disabled={isGoing}
        onPress={() => onDelete(service)}
        style={[styles.link, isGoing && styles.faded]}
      >
        <Text style={styles.delete}>Eliminar</Text>
      </Pressable>
    </View>
  )
}

const styles = StyleSheet.create({
  edited: {backgroundColor: '#eff6ff'},
  inactive: {backgroundColor: '#fef2f2'},
  cards: {gap: 10},
  card: {
    gap: 6,
    padding: 14,
    borderRadius: 10,
    borderWidth: 1,
    borderColor: CR_COLORS.border,
    backgroundColor: CR_COLORS.surface,
  },
  name: {color: CR_COLORS.textPrimary, fontSize: 14, lineHeight: 19, fontWeight: '700'},
  information: {color: CR_COLORS.textSecondary, fontSize: 13, lineHeight: 18},
  text: {color: CR_COLORS.textPrimary, fontSize: 14, lineHeight: 20},
  note: {color: CR_COLORS.textSecondary, fontSize: 12, lineHeight: 17, fontStyle: 'italic'},
  badge: {backgroundColor: CR_COLORS.brandLight, color: CR_COLORS.brand},
  activeChip: {backgroundColor: '#dcfce7', color: '#166534'},
  pausedChip: {backgroundColor: '#fef3c7', color: '#b45309'},
  active: {color: '#166534', fontWeight: '700'},
  paused: {color: '#b45309', fontWeight: '700'},
  links: {flexDirection: 'row', flexWrap: 'wrap', columnGap: 16},
  right: {justifyContent: 'flex-end'},
  link: {minHeight: 36, justifyContent: 'center'},
  edit: {color: '#2563eb', fontSize: 14, fontWeight: '700'},
  delete: {color: CR_COLORS.danger, fontSize: 14, fontWeight: '700'},
  faded: {opacity: 0.4},
})
