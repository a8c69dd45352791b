import { expect, onTestFinished, test } from 'vitest'
import { residentIds } from '../../../cloud/seededPeople'
import { startTestCloud } from '../../../testing/startTestCloud'
import { Layer, layers } from '../../core/layers'
import { find } from '../../core/services'
import { ChatPageController } from './ChatPageController'

test('who comes back to a chat finds where the other is by now', async () => {
  const { world, signIn, user } = await startTestCloud()
  const me = await signIn()
  const peer = residentIds[0]!
  const room = world.rooms.keys()[0]!
  world.step(() => world.whereabouts.put(peer, room))
  onTestFinished(find('ImManager').login(me.id, user.accessToken!))
  const open = (name: string) => {
    const page = new Layer(name, null, { load: null as never })
    Layer.put(page, [], 'push')
    return page
  }
  open('/main')
  const chat = new ChatPageController(open(`/chatDetails?id=${peer}`))
  onTestFinished(() => {
    chat.dispose()
    for (const layer of layers.peek().toReversed()) layer.close()
  })
  await expect.poll(() => chat.room.value?.roomId).toBe(room)

  const over = open('/personal')
  world.step(() => world.whereabouts.remove(peer))
  over.close()
  await expect.poll(() => chat.room.value).toBeNull()
})
