import { layers } from '../../core/layers'
import { ActivityRing } from './ActivityRing'

/** What is on while one is in a room: a ring of small signs. */
export const roomActivities = () =>
  new ActivityRing({
    shows: 'widgets',
    place: 'roomActivity',
    position: '语音房',
    type: '挂件',
    restMs: 3000,
    isSeen: () => layers.peek().at(-1)?.path === '/room',
  })
