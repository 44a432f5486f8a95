import {Text, View} from 'react-native'
import {openLink} from '../../platform/openLink'
import {appAlert} from '../../ui/appAlert'
import {CustomButton} from '../../ui/CustomButton'
import type {Client} from '../api/companies'
import {copyToClipboard} from '../copyToClipboard'
import {developerSurfaceSoft, styles} from '../developerTheme'
import {buildAppSettings, buildTvWebLink} from './buildAppSettings'
import {ReadOnlyBox} from './ReadOnlyBox'

type CompanyCardProps = {
  company: Client
  isRemoving: boolean
  onEdit: () => void
  onOpenAccess: () => void
  onOpenCustomers: () => void
  onRemove: () => void
}

const yesNo = (isOn: unknown) => (isOn ? 'Sí' : 'No')

export function CompanyCard({company, isRemoving, ...actions}: CompanyCardProps) {
  const webLink = buildTvWebLink(company)
  const appSettings = buildAppSettings(company)
  const lines = [
    `Token empresa: ${company.companyToken || '-'}`,
    `Módulos: TV ${yesNo(company.permitirTvEnVivo)} · Radio ${yesNo(company.permitirRadio)} · Series ${yesNo(company.permitirSeries)} · Películas ${yesNo(company.permitirPeliculas)}`,
    `Geofencing IP: ${company.geofencingIpActivo ? 'Activo' : 'Inactivo'}`,
    `Contacto: ${company.contactName || '-'} · ${company.contactEmail || '-'}`,
    `Ubicación: ${company.city || '-'}, ${company.country || '-'}`,
  ]
  return (
    <View style={[developerSurfaceSoft, styles.itemCard]}>
      <View style={{gap: 4}}>
        <Text role="heading" style={styles.clientName}>
          {company.name || `#${company.clientKey ?? ''}`}
        </Text>
        <Text style={styles.lineMuted}>Token empresa · {company.companyToken || '-'}</Text>
        {company.panelUsername ? (
          <Text style={styles.lineMuted}>Usuario panel: {company.panelUsername}</Text>
        ) : (
          <Text style={styles.lineWarn}>Sin usuario /panel — pulse Editar para asignar usuario y clave.</Text>
        )}
        {lines.map(line => (
          <Text key={line} style={styles.lineMuted}>
            {line}
          </Text>
        ))}
      </View>
      <ReadOnlyBox caption="URL app TV (web)" text={webLink || '-'} />
      <ReadOnlyBox caption="Variables .env para este cliente" text={appSettings} />
      <View style={styles.toolbarRow}>
        <CustomButton title="Copiar URL" onPress={() => copyToClipboard(webLink)} />
        <CustomButton title="Copiar variables" onPress={() => copyToClipboard(appSettings)} />
      </View>
      {!!company.note && <Text style={styles.clientNote}>{company.note}</Text>}
      <View style={styles.itemActions}>
        <CustomButton title="Editar" onPress={actions.onEdit} />
        <CustomButton title="Login / Whitelist" variant="green" onPress={actions.onOpenAccess} />
        <CustomButton title="Registros clientes" variant="purple" onPress={actions.onOpenCustomers} />
        <CustomButton title="Eliminar" variant="danger" disabled={isRemoving} onPress={actions.onRemove} />
        <CustomButton title="Abrir reproductor" onPress={() => openPlayer(company)} />
      </View>
    </View>
  )
}

async function openPlayer({companyToken}: Client) {
  const token = companyToken?.trim()
  if (!token) return appAlert('Empresa', 'Esta empresa no tiene token')
  const path = `/?companyToken=${encodeURIComponent(token)}`
  if (!(await openLink(path))) appAlert('Enlace reproductor', path)
}
