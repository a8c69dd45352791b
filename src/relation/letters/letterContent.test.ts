import { expect, test } from 'vitest'
import { RelationLetter, RelationResult } from '../../models/relationLetters'
import { invitationContent, type LetterContent, refusalContent, releaseContent } from './letterContent'

const acts = ({ buttons }: LetterContent) => buttons.map(([act]) => act).join(' ')

// Status, whose letter it is, and the buttons of a letter that asks for a relation and of one that asks to end it.
test.each([
  [0, true, 'close', 'close'],
  [0, false, 'refuse agree', 'refuse agree'],
  [1, true, 'nook', 'close'],
  [2, false, 'close', 'close'],
  [3, true, 'close', 'close'],
  [9, false, '', 'close'],
])('a letter of status %i, own: %s', (status, isMine, invitation, release) => {
  const letter = RelationLetter.of({ status, relationTypeId: 2 })
  expect(acts(invitationContent(letter, isMine, '姐妹'))).toBe(invitation)
  expect(acts(releaseContent(letter, isMine, '姐妹'))).toBe(release)
})

test('who was refused reads why, and who let it run out reads that', () => {
  const refused = RelationResult.of({ status: 2, reason: '我有喜欢的人了' })
  expect(refusalContent(refused, false, '小满', 'CP')).toMatchObject({
    sentence: 'TA已拒绝了你的CP申请',
    text: '我有喜欢的人了',
  })
  expect(refusalContent(refused.with({ status: 3 }), true, '小满', 'CP').text).toContain('我没有')
})
