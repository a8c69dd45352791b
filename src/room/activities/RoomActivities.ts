/*
 * Fetches the widgets once when created and keeps them in one reactive list, which feeds the
 * carousel. That list and the carousel's index together tell which item is in front; an effect
 * counts it as shown, and a tap reports a click and follows its link.
 */
import { resetActivityExposure, trackActivityEntryShownOnce } from '../../core/activityExposure'
import { Controller } from '../../core/Controller'
import { layers } from '../../core/layers'
import { effect, reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import type { RoomEntranceItem } from '../../models/room'
import { Carousel } from '../../ui/carousel/Carousel'
import { fetchFunctionEntrances } from '../roomApi'

const PLACE = 'roomActivity'
const REST_MS = 3000

const eventOf = ({ linkUrl }: RoomEntranceItem) => ({
  act_name: linkUrl,
  display_position: '语音房',
  display_type: '挂件',
})

/** What is on while one is in a room: a ring of small signs, and each leads somewhere. */
export class RoomActivities extends Controller {
  private readonly all = reactive<readonly RoomEntranceItem[]>([])
  /**
   * The carousel asks this anew through a function, so the answer follows the layers: it is true
   * only while the topmost one is the room page itself, not a sheet over it.
   */
  readonly ring = this.own(
    new Carousel(this.all, { restMs: REST_MS, isSeen: () => layers.peek().at(-1)?.path === '/room' }),
  )

  constructor() {
    super()
    void this.load()
    this.own(() => resetActivityExposure(PLACE))
    this.own(
      effect(() => {
        // Both values are read reactively, so the effect runs when the list arrives as well as
        // when the ring turns. The item at the starting index is thus counted as soon as it is
        // loaded.
        const shown = this.all.value[this.ring.index.value]
        if (shown) trackActivityEntryShownOnce(PLACE, shown.linkUrl, eventOf(shown))
      }),
    )
  }

  private async load() {
    const { data } = await fetchFunctionEntrances()
    // The answer may come after disposal, and then it is dropped; without data the list stays
    // empty.
    if (data && !this.isClosed) this.all.value = data.widgets
  }

  open = () => {
    const shown = this.all.peek()[this.ring.index.peek()]!
    trackEvent('click_act_entry', eventOf(shown))
    void find('JumpManager').handleLink(shown.linkUrl)
  }
}
