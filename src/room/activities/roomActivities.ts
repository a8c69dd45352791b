import { layers } from '../../core/layers'
import { ActivityCarousel } from './ActivityCarousel'

/** The activities at the side of a room. */
export const roomActivities = () =>
  new ActivityCarousel({
    shows: 'widgets',
    place: 'roomActivity',
    position: '语音房',
    type: '挂件',
    restMs: 3000,
    isSeen: () => layers.peek().at(-1)?.path === '/room',
  })
