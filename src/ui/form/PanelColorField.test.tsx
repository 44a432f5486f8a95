import {fireEvent, render, screen} from '@testing-library/react-native'
import {useState} from 'react'
import {PanelColorField} from './PanelColorField'

function Field() {
  const [color, setColor] = useState('')
  return <PanelColorField label="Fondo" value={color} onChange={setColor} unset="#2E7D32" />
}

test('a colour can be emptied and typed anew; left empty, it shows the one that takes its place', async () => {
  await render(<Field />)
  const field = screen.getByLabelText('Fondo')
  expect(field).toHaveProp('value', '#2E7D32')
  await fireEvent.changeText(field, '')
  expect(field).toHaveProp('value', '')
  await fireEvent.changeText(field, '#')
  await fireEvent.changeText(field, '')
  await fireEvent(field, 'blur')
  expect(field).toHaveProp('value', '#2E7D32')
})
