/*
 * Draws the search line and, below it, a sideways strip of the companies found. It keeps no state:
 * text, results and loading flags come from finder, the chosen key comes from the parent, and a
 * pressed chip goes back through onChoose.
 */
import {ActivityIndicator, ScrollView, StyleSheet, Text, View} from 'react-native'
import {EntryLine} from '../../ui/console/EntryLine'
import type {Client} from '../api/companies'
import {developerTheme, styles} from '../developerTheme'
import {Chip} from '../lab/labParts'
import type {useCompanySearch} from './useCompanySearch'

export type ChosenCompany = {key: string; name: string}

type CompanySearchProps = {
  finder: ReturnType<typeof useCompanySearch>
  chosenKey: string
  onChoose: (company: ChosenCompany) => void
}

/**
 * The spinner and the hint both need an empty list, so while finder still has companies a running
 * search leaves the chips alone. After a failure neither is drawn; the parent reads hasFailed and
 * tells it.
 */
export function CompanySearch({finder, chosenKey, onChoose}: CompanySearchProps) {
  const {text, setText, companies, isLoading, hasFailed, search} = finder
  return (
    <>
      <EntryLine
        aria-label="Buscar empresa"
        value={text}
        onChangeText={setText}
        placeholder="Buscar empresa (pralumex, nombre, token…)"
        autoCapitalize="none"
        autoCorrect={false}
        action="BUSCAR"
        onEnter={search}
      />
      {companies.length > 0 && (
        <ScrollView horizontal keyboardShouldPersistTaps="handled" contentContainerStyle={own.chips}>
          {companies.map(company => {
            // The same key marks the active chip and is handed to onChoose, so both must come from
            // readCompanyKey. A company without a name shows its key instead.
            const key = readCompanyKey(company)
            const name = company.name || key
            return (
              <Chip
                key={company.id}
                label={name}
                hint={company.claveEmpresa || company.companyToken || ''}
                active={key === chosenKey}
                tone={developerTheme.accent}
                onPress={() => onChoose({key, name})}
              />
            )
          })}
        </ScrollView>
      )}
      {companies.length === 0 && isLoading && (
        <View style={styles.toolbarRow}>
          <ActivityIndicator color={developerTheme.accent} />
          <Text style={styles.lineMuted}>Cargando empresas…</Text>
        </View>
      )}
      {companies.length === 0 && !isLoading && !hasFailed && (
        <Text style={styles.lineMuted}>
          No hay empresas en esta página. Escriba «pralumex» para buscarla por nombre o token.
        </Text>
      )}
    </>
  )
}

/**
 * The first of the three that isn't blank wins, trimmed: clientKey '  ' and claveEmpresa ' abc '
 * give 'abc'. If all are blank the result is '', which the page treats as no company to probe.
 */
const readCompanyKey = ({clientKey, claveEmpresa, companyToken}: Client) =>
  [clientKey, claveEmpresa, companyToken].map(key => key?.trim()).find(Boolean) ?? ''

const own = StyleSheet.create({
  chips: {gap: 8, paddingBottom: 6},
})
