/*
 * Renders a series with two seasons for a remote and checks that each button lies in a focus trap
 * holding just the controls of its own row.
 */
import {render, screen, within} from '@testing-library/react-native'
import {ScreenContexts} from '../ui/ScreenContexts'
import {getShellLayout} from '../ui/useShellLayout'
import {MovieDetailsScreen} from './MovieDetailsScreen'

jest.mock('react-native-safe-area-context', () => require('react-native-safe-area-context/jest/mock').default)

test('Left and Right of a remote stay in their row, wherever the page is scrolled to', async () => {
  const episodes = ['S01E01', 'S01E02', 'S02E01'].map(name => ({
    name: `Puerto Gris ${name}`,
    streamUrl: `http://tv.example/series/u/p/${name}.mkv`,
  }))
  await render(
    <ScreenContexts tvRemote shell={getShellLayout(960, 540)}>
      <MovieDetailsScreen
        movie={{name: 'Puerto Gris', streamUrl: ''}}
        relatedItems={episodes}
        mediaType="series"
        onClose={() => {}}
      />
    </ScreenContexts>,
  )

  // Climbs from each button to the nearest ancestor that traps both sides and names the buttons in
  // it. A button without such a row gives an empty string, which fails the comparison.
  const rows = screen.getAllByRole('button').map(control => {
    let row = control.parent
    while (row && !(row.props.trapFocusLeft && row.props.trapFocusRight)) row = row.parent
    const neighbours = row ? within(row).getAllByRole('button') : []
    return neighbours.map(({props}) => props.accessibilityLabel).join(' | ')
  })
  // The set folds the equal answers of one row into one. S02E01 is absent because the page opens
  // on season 1.
  expect([...new Set(rows)]).toEqual([
    'Reproducir | Ver detalles | Cerrar',
    'Temporada 1 | Temporada 2',
    'Sinopsis | Episodios',
    'Episodio 1, Temporada 1',
    'Episodio 2, Temporada 1',
  ])
})
