/*
 * Works out the documentation URL from the company key and its CRM data, and shows it with buttons
 * to open or copy it. Where no URL comes out it draws nothing, so a parent can place the card
 * without checking first.
 */
import {StyleSheet, Text, View} from 'react-native'
import {resolveCrmApiDocsUrl} from '../../config/crmLinks'
import {toSafeLink} from '../../config/toSafeLink'
import {openLink} from '../../platform/openLink'
import {CustomButton} from '../../ui/CustomButton'
import type {CrmIntegration} from './crmOperations'

type CrmApiDocsCardProps = {
  companyKey: string
  crm?: CrmIntegration | null
  /**
   * Serves the copy button, which isn't drawn without it, and steps in when the link can't be
   * opened.
   */
  onCopy?: (title: string, text: string) => void
  title?: string
  hint?: string
}

/** The way to the backend's own documentation for CRMs. */
export function CrmApiDocsCard({
  companyKey,
  crm,
  onCopy,
  title = 'Documentación API (Swagger)',
  hint,
}: CrmApiDocsCardProps) {
  const url = resolveCrmApiDocsUrl(companyKey, crm)
  if (!url) return null
  const handleOpen = async () => {
    const link = toSafeLink(url)
    // openLink runs only with a link that toSafeLink let through. If either gives a falsy answer,
    // the URL goes to onCopy, so the user can still get at it.
    if (!link || !(await openLink(link))) onCopy?.(title, url)
  }
  return (
    <View style={styles.card}>
      <Text style={styles.title}>{title}</Text>
      {hint && <Text style={styles.hint}>{hint}</Text>}
      <Text selectable style={styles.url}>
        {url}
      </Text>
      <View style={styles.row}>
        <CustomButton title="Abrir documentación" onPress={handleOpen} />
        {onCopy && <CustomButton title="Copiar enlace" variant="purple" onPress={() => onCopy(title, url)} />}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  card: {
    gap: 8,
    padding: 16,
    borderRadius: 12,
    borderWidth: 1,
    borderColor: '#bfdbfe',
    backgroundColor: '#eff6ff',
  },
  title: {color: '#1e3a8a', fontSize: 14, fontWeight: '700'},
  hint: {color: '#475569', fontSize: 13, lineHeight: 19},
  url: {color: '#1d4ed8', fontSize: 13},
  row: {flexDirection: 'row', flexWrap: 'wrap', gap: 10},
})
