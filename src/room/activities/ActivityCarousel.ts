import { resetActivityExposure, trackActivityEntryShownOnce } from '../../core/activityExposure'
import { Controller } from '../../core/Controller'
import { retryOnceReachable } from '../../core/reachability'
import { effect, reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import type { RoomEntranceItem } from '../../models/room'
import { Carousel } from '../../ui/carousel/Carousel'
import { fetchFunctionEntrances } from '../roomApi'

interface Options {
  shows: 'banners' | 'widgets'
  /** Key under which a shown activity is counted once. The statistics name the place by `position`. */
  place: string
  position: string
  type: string
  restMs: number
  isSeen: () => boolean
}

/** The current activities: a carousel of pictures, each with a link. */
export class ActivityCarousel extends Controller {
  private readonly all = reactive<readonly RoomEntranceItem[]>([])
  readonly carousel = this.own(new Carousel(this.all, this.options))
  /** True until the first answer: pages keep the space free meanwhile. */
  readonly isLoading = reactive(true)

  constructor(private options: Options) {
    super()
    void this.load()
    this.own(() => resetActivityExposure(options.place))
    let before = 0
    this.own(
      effect(() => {
        const at = this.carousel.index.value
        const shown = this.all.peek()[at]
        // The first one counts when it comes round again.
        if (at !== before && shown) trackActivityEntryShownOnce(options.place, shown.linkUrl, this.eventOf(shown))
        before = at
      }),
    )
  }

  load = async () => {
    const fresh = this.latest('load')
    const { data } = await fetchFunctionEntrances()
    if (!fresh()) return
    if (data) this.all.value = data[this.options.shows]
    else this.own(retryOnceReachable(this.load))
    this.isLoading.value = false
  }

  /** For whoever does not see the picture in front. */
  get label() {
    return `${tr('活动')} ${this.carousel.index.value + 1}`
  }

  open = () => {
    const shown = this.all.peek()[this.carousel.index.peek()]!
    trackEvent('click_act_entry', this.eventOf(shown))
    void find('JumpManager').handleLink(shown.linkUrl)
  }

  private eventOf = ({ linkUrl }: RoomEntranceItem) => ({
    act_name: linkUrl,
    display_position: this.options.position,
    display_type: this.options.type,
  })
}
