/*
 * Runs `askInTurn` against a slow service: three requests made at once must go out singly, and its
 * doubt about an answer that takes over 3000 ms must not end the connection.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { openSocket } from '../../../src/platform/openSocket'
import { speedUpTime } from '../../../testing/speedUpTime'
import { startSlowService } from '../../../testing/startSlowService'
import { askInTurn } from './askInTurn'

test('over a slow connection everything is asked once, one after the other, and nothing cuts it', async () => {
  const heard: unknown[] = []
  let moves = 0
  const url = await startSlowService(4000, (socket, slowly) => {
    for (const what of ['in', 'move'])
      socket.on(what, (about, after, answer) => {
        heard.push([what, about, after])
        slowly(() => {
          if (what === 'move') socket.emit('table', ++moves)
          answer({ errorCode: 0 })
        })
      })
  })
  speedUpTime()
  const socket = openSocket(url, {})
  onTestFinished(() => void socket.disconnect())
  const onCut = vi.fn()
  socket.on('disconnect', onCut)
  let known = 0
  socket.on('table', (count) => void (known = count))
  const ask = askInTurn(socket, () => known)
  expect(await Promise.all([ask('in'), ask('move', 7), ask('move', 8)])).toEqual([true, true, true])
  // The count is read when a request's turn comes, not when it is made: the service sends `table`
  // ahead of its answer, so the second move already carries 1.
  expect(heard).toEqual([
    ['in', null, 0],
    ['move', 7, 0],
    ['move', 8, 1],
  ])
  expect(onCut).not.toHaveBeenCalled()
})
