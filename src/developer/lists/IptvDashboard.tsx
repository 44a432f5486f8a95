/*
 * Draws a summary of how the companies' IPTV lists stand: a strip of counters on top, then one
 * entry per company. A single array from useIptvOverview feeds the counters, the table and the
 * cards, so they can't disagree with each other. The shell's width picks the layout, a table on
 * wide windows and cards on narrow ones, and both are put together from the same small cell
 * components. The wording and colours of a company's state come from overviewLabels, which the
 * lists page reads too.
 */
import {ActivityIndicator, StyleSheet, Text, View} from 'react-native'
import {CustomButton} from '../../ui/CustomButton'
import type {TableColumn} from '../../ui/console/console.types'
import {DataTable} from '../../ui/console/DataTable'
import {SectionCard} from '../../ui/SectionCard'
import {useShell} from '../../ui/shellContext'
import type {IptvOverviewRow} from '../api/lists'
import {developerSurfaceSoft, developerTheme, styles} from '../developerTheme'
import {isInUse, readCompanyName, readHealth, readUsage} from './overviewLabels'
import {useIptvOverview} from './useIptvOverview'

/**
 * Each test runs over all the rows on its own, so a company may count more than once: one whose
 * health is 'ok' and which is in use adds to 'Empresas', 'Lista OK' and 'Con uso TV'. The figures
 * therefore need not add up to the first. The label is also the React key and must stay unique.
 */
const counters: readonly {label: string; counts: (row: IptvOverviewRow) => boolean}[] = [
  {label: 'Empresas', counts: () => true},
  {label: 'Lista OK', counts: ({listHealth}) => listHealth === 'ok'},
  {label: 'Sin URL lista', counts: ({listHealth}) => listHealth === 'sin_url'},
  {label: 'Sin canales (sync)', counts: ({listHealth}) => listHealth === 'sin_canales'},
  {label: 'Con uso TV', counts: isInUse},
]

/** The console's first page: how each company's list stands. */
export function DeveloperIptvDashboard() {
  const {width} = useShell()
  // isKnown tells "none" from "not read yet": until it is true the counters show a dash, where a 0
  // would pass for a real count.
  const {rows, isKnown, isLoading, failure, refresh} = useIptvOverview()
  // Rows win over the loading state, so a refresh leaves them standing and only the button tells
  // of it; spinner, failure and empty text need an empty array. From a width of 760 on the table
  // is drawn, with its least width held between 720 and 920: 760 gives 720, 800 gives 752, 1000
  // gives 920.
  return (
    <SectionCard
      title="Panel de listas IPTV"
      help="Resumen por empresa: si hay URL de lista, si el catálogo importado tiene canales y si los usuarios ya reprodujeron contenido TV."
    >
      <View style={styles.toolbarRow}>
        <CustomButton
          title={isLoading ? 'Actualizando…' : 'Actualizar resumen'}
          disabled={isLoading}
          onPress={refresh}
        />
      </View>
      <View style={own.counters}>
        {counters.map(({label, counts}) => (
          <View key={label} style={own.counter}>
            <Text style={own.counterLabel}>{label}</Text>
            <Text style={own.counterValue}>{isKnown ? rows.filter(counts).length : '—'}</Text>
          </View>
        ))}
      </View>
      {rows.length === 0 ? (
        isLoading ? (
          <ActivityIndicator size="large" color={developerTheme.accent} style={own.spinner} />
        ) : (
          <Text style={styles.emptyText}>{failure || 'No hay empresas registradas.'}</Text>
        )
      ) : width < 760 ? (
        rows.map(row => <CompanyCard key={row.companyKey} row={row} />)
      ) : (
        <DataTable
          columns={columns}
          rows={rows}
          rowKey={({companyKey}) => companyKey}
          rowHeight={58}
          maxHeight={640}
          minWidth={Math.min(920, Math.max(720, width - 48))}
        />
      )}
    </SectionCard>
  )
}

/**
 * A column gives either plain text or a render function. A missing channel count reads as 0 and an
 * empty format as 'm3u'; CompanyCard repeats both fallbacks, so change them together.
 */
const columns: readonly TableColumn<IptvOverviewRow>[] = [
  {key: 'company', title: 'Empresa', flex: 2, render: row => <CompanyName row={row} lines={1} />},
  {key: 'health', title: 'Estado lista', flex: 1.3, render: row => <HealthBadge row={row} />},
  {key: 'catalog', title: 'Catálogo', text: row => String(row.catalogChannelCount ?? 0)},
  {key: 'usage', title: 'Uso TV', flex: 1.3, render: row => <Usage row={row} />},
  {key: 'format', title: 'Formato', text: row => row.iptvListFormat || 'm3u'},
  {key: 'guide', title: 'EPG', flex: 0.7, render: row => <YesNo isOn={row.hasEpgUrl} words={['Sí', 'No']} />},
  {
    key: 'tv',
    title: 'TV',
    flex: 0.7,
    // The flag may be null or undefined, and YesNo shows both as 'Off'.
    render: row => <YesNo isOn={row.permitirTvEnVivo} words={['On', 'Off']} />,
  },
]

/**
 * Carries the same facts as the table's columns, but without headings, so the words themselves
 * must say what they are about: 'EPG Sí' here, just 'Sí' there. The facts wrap onto further lines
 * as the width demands.
 */
function CompanyCard({row}: {row: IptvOverviewRow}) {
  return (
    <View style={[developerSurfaceSoft, styles.compactCard, own.card]}>
      <CompanyName row={row} lines={2} />
      <View style={own.facts}>
        <HealthBadge row={row} />
        <Text style={styles.lineMuted}>Catálogo: {row.catalogChannelCount ?? 0}</Text>
        <Usage row={row} />
        <Text style={styles.lineMuted}>{row.iptvListFormat || 'm3u'}</Text>
        <YesNo isOn={row.hasEpgUrl} words={['EPG Sí', 'EPG No']} />
        <YesNo isOn={row.permitirTvEnVivo} words={['TV On', 'TV Off']} />
      </View>
    </View>
  )
}

/**
 * The table passes one line because its rows have a fixed height of 58; a card can grow and passes
 * two. Below the name stands claveEmpresa, or companyKey where that is empty.
 */
function CompanyName({row, lines}: {row: IptvOverviewRow; lines: number}) {
  return (
    <View style={{maxWidth: '100%'}}>
      <Text numberOfLines={lines} style={styles.statsTitle}>
        {readCompanyName(row)}
      </Text>
      <Text numberOfLines={1} style={styles.lineMuted}>
        {row.claveEmpresa || row.companyKey}
      </Text>
    </View>
  )
}

function HealthBadge({row}: {row: IptvOverviewRow}) {
  const {label, badge} = readHealth(row)
  // The text colour is taken out of the badge because a View doesn't hand it down to the Text
  // inside it in React Native; what remains styles the box.
  const {color, ...surface} = badge
  return (
    <View style={[own.badge, surface]}>
      <Text style={[own.badgeText, {color}]}>{label}</Text>
    </View>
  )
}

function Usage({row}: {row: IptvOverviewRow}) {
  const {label, color} = readUsage(row)
  return <Text style={[own.fact, {color}]}>{label}</Text>
}

function YesNo({isOn, words: [yes, no]}: {isOn?: boolean | null; words: [string, string]}) {
  return <Text style={[own.fact, {color: isOn ? '#15803d' : '#94a3b8'}]}>{isOn ? yes : no}</Text>
}

const own = StyleSheet.create({
  counters: {flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginVertical: 16},
  counter: {
    flexGrow: 1,
    minWidth: 128,
    gap: 2,
    padding: 12,
    borderRadius: 10,
    borderWidth: 1,
    borderColor: developerTheme.paperLine,
    backgroundColor: '#f8fafc',
  },
  counterLabel: {color: developerTheme.textMuted, fontSize: 12, fontWeight: '600'},
  counterValue: {color: developerTheme.text, fontSize: 22, fontWeight: '800'},
  spinner: {padding: 24},
  card: {marginBottom: 10},
  facts: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 12, rowGap: 6},
  fact: {fontSize: 13, lineHeight: 18, fontWeight: '600'},
  badge: {paddingHorizontal: 8, paddingVertical: 3, borderRadius: 6, borderWidth: 1},
  badgeText: {fontSize: 12, fontWeight: '700'},
})
