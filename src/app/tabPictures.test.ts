/*
 * Keeps the hand-written list of pictures in step with the icons that the chat functions name.
 */
import { expect, test } from 'vitest'
import { chatFunctions } from '../im/chat/chatFunctions'
import { tabPictures } from './tabPictures'

test('the signs of a chat’s panel are there before the first chat is opened', () => {
  // The list may hold more, in any order.
  expect(tabPictures).toEqual(expect.arrayContaining(chatFunctions.map(({ panelIcon }) => panelIcon)))
})
