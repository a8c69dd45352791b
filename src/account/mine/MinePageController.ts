import { Controller } from '../../core/Controller'
import { navigateTo } from '../../core/navigation'
import { reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { upToDate } from '../../core/upToDate'
import { fetchTaskList } from '../../mission/missionApi'
import type { MissionModel } from '../../models/mission'
import { showToast } from '../../ui/toast'
import { refreshDiamondBalance } from '../../wallet/refreshDiamondBalance'
import { refreshSelfInfo } from '../ownUser'
import { ProfileTabs } from '../ProfileTabs'
import { changeAvatar } from '../profile/changeAvatar'

/** Names this page in the statistics of what is opened from it. */
const scene = '我的页面'

/** The tab "我的": the own profile and balance, and links to everything that belongs to the account. */
export class MinePageController extends Controller {
  readonly info = find('UserStore').mineInfo
  readonly diamonds = find('UserStore').diamonds
  readonly hasBagNews = find('BackpackRedDot').isShown
  /** Handed to the mission centre, so that it opens with content. */
  readonly taskList = reactive<MissionModel | null>(null)
  readonly profile = this.own(
    new ProfileTabs({ userId: find('UserStore').userId, isOwn: true, openGiftPanel: null }, (label) =>
      trackEvent('ev_mine_page', { subpage_name: label }),
    ),
  )

  constructor() {
    super()
    this.refreshMinePage.freshen()
  }

  onShown = () => this.profile.notifyShown()
  onTappedAgain = () => this.refreshMinePage.freshen()

  onPulledDown = async () => {
    const [balance] = await Promise.all([this.refreshMinePage(), this.profile.reload()])
    if (balance?.isSuccess === false) showToast(balance.errorMessage)
  }

  private readonly refreshMinePage = this.own(
    upToDate(() => {
      // Tried again for a while when it fails: nobody waits for it.
      void refreshSelfInfo()
      void this.refreshTaskList()
      return refreshDiamondBalance()
    }),
  )

  private async refreshTaskList() {
    const isLast = this.latest('tasks')
    const { data } = await fetchTaskList()
    if (data && isLast()) this.taskList.value = data
  }

  changeAvatar = () => changeAvatar(this)

  openMissions = () => navigateTo('/missionCenter', { arguments: this.taskList.peek() })
  openFeedback = () => navigateTo('/feedback')
  openShop = () => navigateTo('/shop', { parameters: { scene } })
  openBag = () => {
    find('BackpackRedDot').onBagOpened()
    return navigateTo('/shop', { parameters: { scene, initTab: '1' } })
  }
  openTopup = () => navigateTo('/topup', { parameters: { scene } })
  openVip = () => navigateTo('/vipBuy', { parameters: { scene } })
  openFollowers = () => navigateTo('/followFansList')
  openEditing = () => navigateTo('/settingMineInfo')
}
