import {ActivityIndicator, Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {AppTextInput} from '../../ui/AppTextInput'
import {CustomButton} from '../../ui/CustomButton'
import type {Client} from '../api/companies'
import {developerTheme, styles, webNoSelect} from '../developerTheme'
import type {useCompanySearch} from './useCompanySearch'

export type ChosenCompany = {key: string; name: string}

type CompanySearchProps = {
  finder: ReturnType<typeof useCompanySearch>
  chosenKey: string
  onChoose: (company: ChosenCompany) => void
}

export function CompanySearch({finder, chosenKey, onChoose}: CompanySearchProps) {
  const {text, setText, companies, isLoading, hasFailed, search} = finder
  return (
    <>
      <View style={own.search}>
        <AppTextInput
          aria-label="Buscar empresa"
          value={text}
          onChangeText={setText}
          onSubmitEditing={search}
          placeholder="Buscar empresa (pralumex, nombre, token…)"
          autoCapitalize="none"
          autoCorrect={false}
          style={own.field}
        />
        <CustomButton title="BUSCAR" onPress={search} style={own.button} />
      </View>
      {companies.length > 0 && (
        <ScrollView horizontal keyboardShouldPersistTaps="handled" contentContainerStyle={own.chips}>
          {companies.map(company => {
            const key = readCompanyKey(company)
            const name = company.name || key
            return (
              <CompanyChip
                key={company.id}
                name={name}
                token={company.claveEmpresa || company.companyToken || ''}
                isChosen={key === chosenKey}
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

const readCompanyKey = ({clientKey, claveEmpresa, companyToken}: Client) =>
  [clientKey, claveEmpresa, companyToken].map(key => key?.trim()).find(Boolean) ?? ''

type CompanyChipProps = {name: string; token: string; isChosen: boolean; onPress: () => void}

function CompanyChip({name, token, isChosen, onPress}: CompanyChipProps) {
  return (
    <Pressable
      role="button"
      aria-label={name}
      aria-pressed={isChosen}
      onPress={onPress}
      style={({pressed}) => [own.chip, isChosen && own.chosen, pressed && own.pressed]}
    >
      <Text numberOfLines={1} style={own.name}>
        {name}
      </Text>
      {token !== '' && (
        <Text numberOfLines={1} style={own.token}>
          {token}
        </Text>
      )}
    </Pressable>
  )
}

const own = StyleSheet.create({
  search: {flexDirection: 'row', gap: 10},
  field: {flex: 1, width: 'auto', minWidth: 0},
  button: {minWidth: 96},
  chips: {gap: 8, paddingBottom: 6},
  chip: {
    minHeight: 48,
    maxWidth: 220,
    justifyContent: 'center',
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: '#e2e8f0',
    backgroundColor: '#f8fafc',
  },
  chosen: {borderColor: developerTheme.accent, backgroundColor: developerTheme.accentSoft},
  pressed: {opacity: 0.75},
  name: {color: developerTheme.text, fontSize: 13, fontWeight: '700', ...webNoSelect},
  token: {color: developerTheme.textMuted, fontSize: 11, ...webNoSelect},
})
