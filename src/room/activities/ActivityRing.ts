import { resetActivityExposure, trackActivityEntryShownOnce } from '../../core/activityExposure'
import { Controller } from '../../core/Controller'
import { onceReached } from '../../core/reach'
import { effect, reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import type { RoomEntranceItem } from '../../models/room'
import { Carousel } from '../../ui/carousel/Carousel'
import { fetchFunctionEntrances } from '../roomApi'

interface Options {
  shows: 'banners' | 'widgets'
  /** Where they are, for the count of who has seen them; in the statistics it has another name. */
  place: string
  position: string
  type: string
  restMs: number
  isSeen: () => boolean
}

/** What is on: pictures in a ring, and each leads somewhere. */
export class ActivityRing extends Controller {
  private readonly all = reactive<readonly RoomEntranceItem[]>([])
  readonly ring = this.own(new Carousel(this.all, this.options))
  /** Nobody knows yet what is on: a page keeps the place free. */
  readonly isExpected = reactive(true)

  constructor(private options: Options) {
    super()
    void this.load()
    this.own(() => resetActivityExposure(options.place))
    let before = 0
    this.own(
      effect(() => {
        const at = this.ring.index.value
        const shown = this.all.peek()[at]
        // The first one counts when it comes round again.
        if (at !== before && shown) trackActivityEntryShownOnce(options.place, shown.linkUrl, this.eventOf(shown))
        before = at
      }),
    )
  }

  load = async () => {
    const { data } = await fetchFunctionEntrances()
    if (this.isClosed) return
    if (data) this.all.value = data[this.options.shows]
    else this.own(onceReached(this.load))
    this.isExpected.value = false
  }

  open = () => {
    const shown = this.all.peek()[this.ring.index.peek()]!
    trackEvent('click_act_entry', this.eventOf(shown))
    void find('JumpManager').handleLink(shown.linkUrl)
  }

  private eventOf = ({ linkUrl }: RoomEntranceItem) => ({
    act_name: linkUrl,
    display_position: this.options.position,
    display_type: this.options.type,
  })
}
