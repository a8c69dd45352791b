/*
 * Tests how an open letter about a relation reacts to messages from the hub, and what it says when
 * it opens. The first test builds a layer by hand and opens the view's controller on it, so that
 * it can hold back an answer midway. The others sign in to a test cloud, open the dialog through
 * the function the app uses, take the topmost layer and wait for its slot to be ready.
 */
import { expect, test } from 'vitest'
import { startTestCloud } from '../../../testing/startTestCloud'
import { Layer, layers } from '../../core/layers'
import { find, provide } from '../../core/services'
import { provideImMessageHub } from '../../im/ImMessageHub'
import { ElementType, ImMessage } from '../../models/im'
import { writeJson } from '../../models/json'
import { LetterStatus, RelationLetter } from '../../models/relationLetters'
import { IntimacyConfigService } from '../intimacy/IntimacyConfigService'
import { invitationContent } from './letterContent'
import { showRelationApplyHandleDialog, showRelationReleaseLetterDialog } from './openLetters'
import letterView from './RelationLetterView'

/**
 * Plays the message that tells of a letter's new status. Its `cmd` has to be one that the open
 * letter registers for, and `record_id` decides which letter it concerns.
 */
function tellLetter(record_id: number, status: number) {
  const data = writeJson({ cmd: 'intimacy_relation_invite', data: { record_id, status, sender_uid: 7 } })
  find('ImMessageHub').dispatchMessage(ImMessage.of({ elementType: ElementType.custom, data }), false)
}

test('a letter that was answered in another window has nothing more to ask, unless one answers it here just now', async () => {
  provideImMessageHub()
  let finish = () => {}
  const open = () => {
    const content = invitationContent(RelationLetter.of({ recordId: 5 }), false, '')
    // The promise stays open until the test calls `finish`, which stands for an answer still on
    // its way.
    const actions = { agree: () => new Promise<void>((go) => (finish = go)) }
    const dialog = new Layer(
      'letter',
      { content, user: null, recordId: 5, actions },
      { load: null as never, look: 'dialog' },
    )
    Layer.put(dialog, [], 'push')
    return letterView.open(dialog)
  }
  const answer = (recordId: number) => tellLetter(recordId, LetterStatus.agreed)
  const letter = open()
  // The open letter has record 5, so news about record 4 must leave it alone.
  answer(4)
  expect(letter.dialog.isClosed).toBe(false)
  answer(5)
  expect(letter.dialog.isClosed).toBe(true)
  letter.dispose()

  const answered = open()
  const acting = answered.act('agree')
  // The message arrives while `agree` is still running, so the dialog must wait. It closes once
  // `finish` lets `act` go on.
  answer(5)
  expect(answered.dialog.isClosed).toBe(false)
  finish()
  await acting
  expect(answered.dialog.isClosed).toBe(true)
  answered.dispose()
})

test('a letter that runs out while it is read says so; one that asks nothing more has been answered elsewhere', async () => {
  await (await startTestCloud()).signIn()
  provide('IntimacyConfigService', new IntimacyConfigService())
  for (const [status, shown] of [
    [LetterStatus.expired, 'close'],
    [LetterStatus.rejected, null],
  ] as const) {
    // Not awaited, since the test needs the dialog while it is open.
    void showRelationApplyHandleDialog(null, RelationLetter.of({ recordId: 5, senderUid: 7 }), () => {})
    const dialog = layers.peek().at(-1)!
    // The slot gives the same kind of controller that `letterView.open` returns in the first test.
    const letter = (await dialog.slot.ready) as ReturnType<typeof letterView.open>
    tellLetter(5, status)
    // Null stands for a closed dialog. An expired letter stays open with "close" as its first
    // button, while a rejected one closes.
    expect(dialog.isClosed ? null : letter.opening.value.content.buttons[0]![0]).toBe(shown)
    dialog.close()
  }
})

test('only who has asked reads that the ring may come back', async () => {
  const me = await (await startTestCloud()).signIn()
  provide('IntimacyConfigService', new IntimacyConfigService())
  for (const [senderUid, note] of [
    [me.id, expect.any(String)],
    [7, undefined],
  ] as const) {
    void showRelationApplyHandleDialog(null, RelationLetter.of({ recordId: 5, senderUid }), () => {})
    const dialog = layers.peek().at(-1)!
    const letter = (await dialog.slot.ready) as ReturnType<typeof letterView.open>
    // `toEqual` accepts the `any(String)` matcher as well as undefined, so the wording of the note
    // may change without breaking the test.
    expect(letter.opening.value.note).toEqual(note)
    dialog.close()
  }
})

test('a letter that ends a relation names it, also before the names of all have loaded', async () => {
  await (await startTestCloud()).signIn()
  provide('IntimacyConfigService', new IntimacyConfigService())
  // The expected name is the one the letter carries, so the test does not depend on type 2 being
  // known to the new service.
  void showRelationReleaseLetterDialog(null, RelationLetter.of({ relationTypeId: 2, relationName: '姐妹' }))
  const dialog = layers.peek().at(-1)!
  const letter = (await dialog.slot.ready) as ReturnType<typeof letterView.open>
  expect(letter.opening.value.content.sentence).toBe('TA想要解除姐妹关系')
  dialog.close()
})
