import type { ProfileSectionInput } from '../../account/profileSections'
import { Controller } from '../../core/Controller'
import { computed, reactive } from '../../core/reactive'
import { find } from '../../core/services'
import type { GiftWallModel, GiftWallSide } from '../../models/gift'
import type { ApiResponse } from '../../net/ApiResponse'
import { fetchGiftWall } from '../giftApi'

/** All gifts there are, and which of them somebody got and gave: on their page, and on one's own. */
export class GiftWallController extends Controller {
  /** How the last load ended; null until it has. */
  readonly wall = reactive<ApiResponse<GiftWallModel> | null>(null)
  readonly side = reactive<GiftWallSide>('received')
  readonly isLitShown = reactive(true)

  readonly gifts = computed(() => this.wall.value?.data?.giftsOn(this.side.value, this.isLitShown.value) ?? [])
  /** Male, as far as anybody knows. */
  readonly isMale = computed(() => find('UserStore').cachedUserInfo(this.owner.userId)?.gender === 1)

  constructor(readonly owner: ProfileSectionInput) {
    super()
  }

  load = async () => {
    const fresh = this.latest('wall')
    const answer = await fetchGiftWall(this.owner.userId)
    if (fresh()) this.wall.value = answer
  }

  reload = this.load
  onShown = () => void this.load()
}
