import {StyleSheet, Text, View} from 'react-native'
import {CustomButton} from '../ui/CustomButton'
import type {TvAccessEvaluation} from './companyOperations'
import {PanelCard} from './PanelCard'
import {usePanel, usePanelStyles} from './panelContext'

/** What the company's rules say of this very network. */
export function AccesoTvSection() {
  const panelStyles = usePanelStyles()
  const {geoStatus, refreshGeoStatus} = usePanel()
  return (
    <PanelCard
      title="Acceso TV por IP"
      help="Estado de geofencing y validación desde esta red o dispositivo."
    >
      {geoStatus ? (
        <Verdict {...geoStatus} />
      ) : (
        <Text style={panelStyles.emptyText}>Sin datos todavía. Pulsa «Validar IP TV» para consultar.</Text>
      )}
      <CustomButton title="Validar IP TV" onPress={() => refreshGeoStatus()} style={styles.button} />
    </PanelCard>
  )
}

function Verdict({allowed, reason, geofencingEnabled, requesterIp, matchedRule}: TvAccessEvaluation) {
  return (
    <View style={[styles.box, allowed ? styles.allowed : styles.refused]}>
      <Text style={styles.verdict}>Acceso TV por IP: {allowed ? 'Permitido' : 'Bloqueado'}</Text>
      {!!reason && <Text style={styles.line}>{reason}</Text>}
      <Text style={styles.line}>Geofencing: {geofencingEnabled ? 'Activo' : 'Inactivo'}</Text>
      <Text style={styles.line}>IP detectada: {requesterIp || 'no disponible'}</Text>
      {!!matchedRule && <Text style={styles.line}>Regla aplicada: {matchedRule}</Text>}
    </View>
  )
}

const styles = StyleSheet.create({
  box: {gap: 4, padding: 14, borderRadius: 10, borderWidth: 1},
  allowed: {borderColor: '#1B8E5A', backgroundColor: '#EAF7EF'},
  refused: {borderColor: '#C62828', backgroundColor: '#FDEDED'},
  verdict: {color: '#0f172a', fontSize: 15, fontWeight: '700'},
  line: {color: '#334155', fontSize: 14, lineHeight: 20},
  button: {alignSelf: 'flex-start', marginTop: 14},
})
