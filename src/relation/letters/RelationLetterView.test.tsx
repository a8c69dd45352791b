import { expect, test } from 'vitest'
import { Layer } from '../../core/layers'
import { find } from '../../core/services'
import { provideImMessageHub } from '../../im/ImMessageHub'
import { ElementType, ImMessage } from '../../models/im'
import { writeJson } from '../../models/json'
import { LetterStatus, RelationLetter } from '../../models/relationLetters'
import { invitationLook } from './letterLook'
import letterView from './RelationLetterView'

test('a letter that was answered in another window has nothing more to ask, unless one answers it here just now', async () => {
  provideImMessageHub()
  let finish = () => {}
  const open = () => {
    const look = invitationLook(RelationLetter.of({ recordId: 5 }), false, '')
    const actions = { agree: () => new Promise<void>((go) => (finish = go)) }
    const dialog = new Layer(
      'letter',
      { look, user: null, recordId: 5, actions },
      { load: null as never, look: 'dialog' },
    )
    Layer.put(dialog, [], 'push')
    return letterView.open(dialog)
  }
  const answer = (recordId: number) => {
    const data = writeJson({
      cmd: 'intimacy_relation_invite',
      data: { record_id: recordId, status: LetterStatus.agreed },
    })
    find('ImMessageHub').dispatchMessage(ImMessage.of({ elementType: ElementType.custom, data }), false)
  }
  const letter = open()
  answer(4)
  expect(letter.dialog.isClosed).toBe(false)
  answer(5)
  expect(letter.dialog.isClosed).toBe(true)
  letter.dispose()

  const answered = open()
  const acting = answered.act('agree')
  answer(5)
  expect(answered.dialog.isClosed).toBe(false)
  finish()
  await acting
  expect(answered.dialog.isClosed).toBe(true)
  answered.dispose()
})
