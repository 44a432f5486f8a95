/*
 * Checks that `askFirst` holds back a question that is still open, but not one already answered.
 */
import {answerAppAlert, openAppAlerts} from './appAlert'
import {askFirst} from './askFirst'

test('a double press asks one question, and the next press asks again', () => {
  const remove = jest.fn()
  const press = () => askFirst('Eliminar', '¿Eliminar a Ana?', 'Eliminar', remove)
  for (const count of [1, 2]) {
    press()
    press()
    const [question, ...more] = openAppAlerts.get()
    expect(more).toEqual([])
    // Button 0 cancels; button 1 is the one that acts.
    answerAppAlert(question, question.buttons[1])
    expect(remove).toHaveBeenCalledTimes(count)
  }
})
