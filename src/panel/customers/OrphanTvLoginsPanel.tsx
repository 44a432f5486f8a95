/*
 * Lists TV logins without a customer record in a box that folds, with a password editor and a
 * remove button per row. The rows come from the registry, are narrowed by the search and then cut
 * into pages. The user opens the box by its header, and a search that finds logins but no customer
 * opens it too. Password changes go straight to the registry, while removal is handed to the
 * parent.
 */
import {useState} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {ClientListPagination} from './ClientListPagination'
import {findCustomers} from './customerSearch'
import type {OrphanLoginRow} from './orphanLogins'
import {PasswordEditor} from './PasswordEditor'
import {RegistryButton} from './RegistryButton'
import {CR_COLORS, customerRegistryStyles} from './registryLook'
import type {CustomerRegistry} from './useCustomerRegistryState'
import {usePages} from './usePages'

type OrphanTvLoginsPanelProps = {
  registry: CustomerRegistry
  search: string
  /** No customer answers the search: it opens by itself where a login does. */
  isOnlyHope: boolean
  /**
   * Pressing the button just reports the row; asking back and deleting are left to the parent.
   */
  onRemove: (row: OrphanLoginRow) => void
}

/** TV logins that no customer claims. Each may hold the user name that a new customer wants. */
export function OrphanTvLoginsPanel({registry, search, isOnlyHope, onRemove}: OrphanTvLoginsPanelProps) {
  const {orphanRows, companyAuthMode, loading} = registry
  const [isExpanded, setIsExpanded] = useState(false)
  // Row id of the one open editor, '' for none. Closing clears it only if it still names that row,
  // so a save that ends late in row A doesn't shut the editor opened in row B meanwhile.
  const [editedId, setEditedId] = useState('')
  // The header counts orphanRows, not these matches: with 12 orphans and 2 matches it still says
  // 12.
  const found = findCustomers(orphanRows, search)
  const {pageRows, pager} = usePages(found, search)

  // Each search opens it once, so that it can be closed again.
  const answeredSearch = isOnlyHope && found.length > 0 ? search.trim() : ''
  // The search that last opened the box. Say 'ana' finds one login and no customer: 'ana' differs
  // from '', so the box opens and 'ana' is stored. On the next render both are equal, and closing
  // by hand holds. Clearing the search brings this back to '', so 'ana' can open the box again
  // later.
  const [openedFor, setOpenedFor] = useState('')
  // Setting state while rendering makes React render again at once; this comparison is what ends
  // the loop.
  if (answeredSearch !== openedFor) {
    setOpenedFor(answeredSearch)
    if (answeredSearch) setIsExpanded(true)
  }

  // Must stay below the hooks, as React needs the same hooks on each render, with or without
  // orphans.
  if (orphanRows.length === 0) return null
  return (
    <View style={styles.box}>
      <Pressable
        role="button"
        aria-expanded={isExpanded}
        aria-label={`Accesos TV sin ficha de cliente (${orphanRows.length})`}
        onPress={() => setIsExpanded(!isExpanded)}
        style={styles.header}
      >
        <Text style={styles.title}>
          {isExpanded ? '▾' : '▸'} Accesos TV sin ficha de cliente ({orphanRows.length})
        </Text>
        <Text style={styles.hint}>
          Solo credenciales antiguas; no sustituyen la ficha completa. Elimine aquí si bloquean un usuario
          nuevo.
        </Text>
      </Pressable>
      {isExpanded && found.length === 0 && (
        <Text style={styles.hint}>Ningún acceso huérfano coincide con la búsqueda.</Text>
      )}
      {isExpanded && found.length > 0 && (
        <>
          <ClientListPagination {...pager} />
          {pageRows.map(row => {
            // Without a loginId, or outside 'login' mode, the row shows no editor, but its name,
            // note and remove button remain.
            const credential = registry.resolveCredentialForRow(row)
            return (
              <View key={row.id} style={styles.item}>
                <View style={styles.facts}>
                  <Text style={styles.name}>{row.username || row.fullName}</Text>
                  <Text style={customerRegistryStyles.hint}>{row.note}</Text>
                  {companyAuthMode === 'login' && credential?.loginId && (
                    <View style={styles.login}>
                      <PasswordEditor
                        {...{credential, loading}}
                        username={row.username}
                        isOpen={editedId === row.id}
                        onToggle={isOpen => setEditedId(now => (isOpen ? row.id : now === row.id ? '' : now))}
                        onSave={registry.updateLoginClave}
                        beginsEmpty
                      />
                      {credential.hasPassword && !credential.passwordReadable && (
                        <Text style={customerRegistryStyles.hint}>
                          Por seguridad no se muestra la clave guardada. Use «Cambiar clave» para asignar una
                          nueva.
                        </Text>
                      )}
                    </View>
                  )}
                </View>
                <RegistryButton
                  kind="Danger"
                  title="Eliminar acceso TV"
                  label={`Eliminar acceso TV de ${row.username || row.fullName}`}
                  disabled={loading}
                  onPress={() => onRemove(row)}
                />
              </View>
            )
          })}
          <ClientListPagination {...pager} bottom />
        </>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  box: {
    gap: 12,
    padding: 14,
    borderRadius: 12,
    borderWidth: 1,
    borderColor: '#fcd34d',
    backgroundColor: '#fffbeb',
  },
  header: {minHeight: 44, justifyContent: 'center', gap: 4},
  title: {color: '#92400e', fontSize: 15, fontWeight: '700'},
  hint: {color: '#92400e', fontSize: 13, lineHeight: 19},
  item: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'flex-start',
    gap: 12,
    padding: 12,
    borderRadius: 10,
    backgroundColor: CR_COLORS.surface,
  },
  facts: {flexGrow: 1, flexShrink: 1, flexBasis: 260, gap: 6},
  name: {color: CR_COLORS.textPrimary, fontSize: 15, fontWeight: '700'},
  login: {gap: 8, padding: 12, borderRadius: 8, backgroundColor: '#f1f5f9'},
})
