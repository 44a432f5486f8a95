/*
 * Puts a whole console into a box of fixed height, with made-up channels as its data. The
 * navigation state and the list of sections go to the frame, which is given a component for each
 * page. One page hands all 50,000 rows to a table of limited height and opens the pressed row in a
 * sheet; the other cuts the same rows into pages of eight and also shows a table without rows.
 */
import {useState} from 'react'
import {Text, View} from 'react-native'
import {CustomButton} from '../CustomButton'
import {ConsoleFrame} from '../console/ConsoleFrame'
import {ConsoleSheet} from '../console/ConsoleSheet'
import type {ConsoleSection as Section, TableColumn} from '../console/console.types'
import {consoleFrameStyles} from '../console/consoleFrameStyles'
import {useConsoleNavigation} from '../console/consoleNavigation'
import {DataTable} from '../console/DataTable'
import {useOfficeI18n} from '../console/useOfficeI18n'
import {LanguageToggle} from '../LanguageToggle'
import {SectionCard} from '../SectionCard'
import {galleryStyles} from './galleryStyles'

type Channel = {key: string; name: string; group: string; viewers: number}

/**
 * Built once when the module loads, so each render gets the same array. The values follow from the
 * position and are the same on every run: position 25 is "Canal 26" in "Deportes" (25 % 4 = 1)
 * with 925 % 900 = 25 viewers.
 */
const channels: Channel[] = Array.from({length: 50_000}, (_, number) => ({
  key: String(number),
  name: `Canal ${number + 1}`,
  group: ['Noticias', 'Deportes', 'Cine', 'Infantil'][number % 4],
  viewers: (number * 37) % 900,
}))

/**
 * Shared by all three tables below. Each `text` has to return a string, which is why the number of
 * viewers goes through a template.
 */
const columns: TableColumn<Channel>[] = [
  {key: 'name', title: 'Canal', flex: 2, text: channel => channel.name},
  {key: 'group', title: 'Categoría', fromWidth: 480, text: channel => channel.group},
  {key: 'viewers', title: 'Espectadores', width: 140, align: 'right', text: ({viewers}) => `${viewers}`},
]

export function ConsoleSection() {
  const {t} = useOfficeI18n()
  // Must be a key of the sections below; 'all' is the first of them.
  const navigation = useConsoleNavigation('all')
  // Made during render because some labels come from `t` and have to follow the language. The page
  // components themselves are declared at module level: if they were created in here, each render
  // would make a new component type and React would drop their state, such as the open channel or
  // the current page.
  const sections: Section[] = [
    {key: 'all', label: 'Todos los canales', icon: '◉', Page: AllPage},
    {
      key: 'look',
      label: t('panel.nav.personalization'),
      icon: '⚙',
      Page: PagedPage,
      sections: [
        {key: 'app', label: t('panel.nav.personalizationApp'), icon: '◆'},
        {key: 'categories', label: t('panel.nav.personalizationCategories'), icon: '▤'},
      ],
    },
  ]

  return (
    <View style={galleryStyles.section}>
      <Text style={galleryStyles.heading}>Consola</Text>
      <View style={{height: 720, borderRadius: 16, overflow: 'hidden'}}>
        <ConsoleFrame
          title="Brumal"
          {...{sections, navigation}}
          sidebarHead={
            <>
              <Text style={consoleFrameStyles.sidebarCompanyName}>Brumal</Text>
              <Text style={consoleFrameStyles.sidebarTag}>{t('panel.sidebar.tag')}</Text>
            </>
          }
          sidebarFoot={[{label: t('panel.sidebar.backHome'), icon: '←', onPress: () => {}}]}
          actions={<LanguageToggle compact style={{alignSelf: 'center'}} />}
        />
      </View>
    </View>
  )
}

function AllPage() {
  // The pressed row itself, not its key; undefined means that no sheet is drawn.
  const [open, setOpen] = useState<Channel>()
  return (
    <SectionCard title="Canales" help="Pulse un canal para abrirlo.">
      <DataTable
        {...{columns}}
        rows={channels}
        rowKey={channel => channel.key}
        onRowPress={setOpen}
        maxHeight={420}
      />
      {open && (
        <ConsoleSheet
          trail={['Canales', open.name]}
          onClose={() => setOpen(undefined)}
          foot={<CustomButton title="Guardar" />}
        >
          <SectionCard title={open.name} description={open.group} />
        </ConsoleSheet>
      )}
    </SectionCard>
  )
}

/**
 * Takes no props, so it draws the same for both entries under personalization.
 */
function PagedPage() {
  const [page, setPage] = useState(0)
  // Pages count from zero: page 2 shows positions 16 to 23, "Canal 17" to "Canal 24". The pager's
  // count is 50,000 / 8 = 6250; with a length that eight doesn't divide, that division would give
  // a fraction.
  const rows = channels.slice(page * 8, page * 8 + 8)
  return (
    <>
      <SectionCard title="Página por página">
        <DataTable
          {...{columns, rows}}
          rowKey={channel => channel.key}
          pager={{page, pages: channels.length / 8, onPage: setPage}}
        />
      </SectionCard>
      <SectionCard title="Sin filas">
        <DataTable {...{columns}} rows={[]} rowKey={channel => channel.key} emptyText="Aún no hay canales." />
      </SectionCard>
    </>
  )
}
