import {useState} from 'react'
import {ActivityIndicator, FlatList, Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import type {DataTableProps, TableColumn} from './console.types'
import {TablePagerRow} from './TablePagerRow'

/** Rows from columns: a page of them, or all of them within a limited height. */
export function DataTable<Row>({
  columns,
  rows,
  rowKey,
  onRowPress,
  rowStyle,
  emptyText = 'No hay datos.',
  isLoading = false,
  minWidth = 0,
  pager,
  aboveRows,
  maxHeight = 480,
  rowHeight = 48,
}: DataTableProps<Row>) {
  const isPage = pager !== undefined
  const [place, setPlace] = useState(0)
  const width = Math.max(minWidth, place)
  const shown = columns.filter(({fromWidth = 0}) => width >= fromWidth)

  const drawRow = (row: Row, index: number) => (
    <TableRow
      key={rowKey(row)}
      {...{row, onRowPress}}
      columns={shown}
      style={[index % 2 === 1 && styles.odd, !isPage && {height: rowHeight}, rowStyle?.(row)]}
      lines={isPage ? 2 : 1}
    />
  )

  return (
    <View style={styles.frame} onLayout={event => setPlace(event.nativeEvent.layout.width)}>
      <ScrollView horizontal scrollEnabled={width > place} contentContainerStyle={{minWidth: '100%'}}>
        {place > 0 && (
          <View role="table" style={{width}}>
            <View role="row" style={[styles.row, styles.head]}>
              {shown.map(column => (
                <View key={column.key} role="columnheader" style={getCellStyle(column)}>
                  <Text numberOfLines={3} style={[styles.title, {textAlign: column.align}]}>
                    {column.title}
                  </Text>
                </View>
              ))}
            </View>
            {aboveRows}
            {isPage ? (
              rows.map(drawRow)
            ) : (
              <FlatList
                data={rows}
                keyExtractor={rowKey}
                renderItem={({item, index}) => drawRow(item, index)}
                getItemLayout={(_, index) => ({length: rowHeight, offset: rowHeight * index, index})}
                initialNumToRender={Math.ceil(maxHeight / rowHeight)}
                windowSize={5}
                nestedScrollEnabled
                style={{maxHeight}}
              />
            )}
          </View>
        )}
      </ScrollView>
      {rows.length === 0 &&
        (isLoading ? (
          <ActivityIndicator style={styles.empty} color="#64748b" />
        ) : (
          <Text style={[styles.empty, styles.emptyText]}>{emptyText}</Text>
        ))}
      {pager && <TablePagerRow {...pager} isLoading={isLoading} />}
    </View>
  )
}

type TableRowProps<Row> = Pick<DataTableProps<Row>, 'onRowPress'> & {
  row: Row
  columns: readonly TableColumn<Row>[]
  style: DataTableProps<Row>['rowStyle'] extends ((row: Row) => infer Style) | undefined ? Style : never
  lines: number
}

function TableRow<Row>({row, columns, onRowPress, style, lines}: TableRowProps<Row>) {
  const cells = columns.map(column => (
    <View key={column.key} role="cell" style={getCellStyle(column)}>
      {column.render ? (
        column.render(row)
      ) : (
        <Text numberOfLines={lines} style={[styles.text, {textAlign: column.align}]}>
          {column.text?.(row) || '—'}
        </Text>
      )}
    </View>
  ))
  if (!onRowPress) {
    return (
      <View role="row" style={[styles.row, style]}>
        {cells}
      </View>
    )
  }
  return (
    <Pressable
      role="row"
      onPress={() => onRowPress(row)}
      style={({pressed}) => [styles.row, style, pressed && styles.pressed]}
    >
      {cells}
    </Pressable>
  )
}

const alignments = {left: 'flex-start', center: 'center', right: 'flex-end'} as const

function getCellStyle<Row>({width, flex = 1, align = 'left'}: TableColumn<Row>) {
  return [styles.cell, width ? {width} : {flex}, {alignItems: alignments[align]}]
}

const styles = StyleSheet.create({
  frame: {
    width: '100%',
    overflow: 'hidden',
    borderRadius: 10,
    borderWidth: 1,
    borderColor: '#e2e8f0',
    backgroundColor: '#FFFFFF',
  },
  row: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    borderBottomWidth: 1,
    borderBottomColor: '#f1f5f9',
  },
  head: {minHeight: 40, borderBottomColor: '#e2e8f0', backgroundColor: '#f8f9fa'},
  odd: {backgroundColor: '#fafbfc'},
  pressed: {opacity: 0.7},
  cell: {minWidth: 0, paddingHorizontal: 12, paddingVertical: 6},
  title: {
    color: '#64748b',
    fontSize: 12,
    fontWeight: '700',
    letterSpacing: 0.4,
    textTransform: 'uppercase',
  },
  text: {color: '#1e293b', fontSize: 14, lineHeight: 19},
  empty: {padding: 24},
  emptyText: {color: '#64748b', fontSize: 14, fontStyle: 'italic', textAlign: 'center'},
})
