import { Controller } from '../../core/Controller'
import { LocalStore } from '../../core/LocalStore'
import { type Layer, layers } from '../../core/layers'
import { navigateTo, preloadPage } from '../../core/navigation'
import { batch, computed, reactive } from '../../core/reactive'
import { routeUserId } from '../../core/routeIdArgument'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { upToDate } from '../../core/upToDate'
import { whenTrue } from '../../core/whenTrue'
import { privateGiftPanel } from '../../gift/GiftPanelHost'
import { UserInfoModel } from '../../models/user'
import type { ApiResponse } from '../../net/ApiResponse'
import { seenRelations } from '../../relation/section/seenRelations'
import { showPersonOptions } from '../../relation/showPersonOptions'
import { showToast } from '../../ui/toast'
import { fetchUserDetail } from '../accountApi'
import { ProfileTabs } from '../ProfileTabs'
import { fetchUserAlbum } from '../profile/profileApi'
import { SoundCardLike } from '../profile/SoundCardLike'
import { SoundCardPlayer } from '../profile/SoundCardPlayer'
import { profileSections } from '../profileSections'
import { PersonPhotos } from './PersonPhotos'
import { fetchSocialProfile } from './personalApi'
import { seenPerson } from './seenPerson'

/** They speak for the app: nobody reports or blocks them. */
const SYSTEM_ACCOUNTS = [1, 4, 100]

const sectionNamed = (subpage?: string) => profileSections.findIndex(({ name }) => name === subpage)

/** The page of the person that a layer names. What is known of them shows at once, while the server is asked. */
export class PersonalPageController extends Controller {
  private readonly store = find('UserStore')
  readonly userId = routeUserId(this.page)!
  readonly isOwn = this.userId === this.store.userId
  private readonly scene = this.page.parameters.scene ?? ''

  readonly user = computed(() => this.store.cachedUserInfo(this.userId))
  private readonly seen = seenPerson(this.userId)
  readonly counts = this.seen.counts
  /** Until then the sections are hidden, and until `isTold` the follow button, but they keep their place. */
  readonly hasLoaded = this.seen.hasLoaded
  readonly isTold = this.seen.isTold
  /** The failed answer, while nothing is known of the person. */
  readonly failure = reactive<ApiResponse<unknown> | null>(null)

  readonly isOnline = computed(
    () => find('ImManager').userStatuses.value.get(this.userId) ?? this.user.value?.isOnline ?? false,
  )

  readonly photos = this.own(new PersonPhotos(this.user, this.seen, () => layers.peek().at(-1) === this.page))

  readonly soundPlayer = this.own(new SoundCardPlayer(computed(() => this.user.value?.soundCard ?? null)))
  readonly soundLike = this.isOwn ? null : new SoundCardLike(this.userId)
  /** The hint beside the voice card: once on each device, until a voice plays. */
  readonly showSoundCardBubble = reactive(false)

  /** Nobody gives themselves gifts. */
  readonly gifts = this.isOwn ? null : this.own(this.openGifts())
  readonly sections = this.own(
    new ProfileTabs(
      { userId: this.userId, isOwn: this.isOwn, openGiftPanel: this.gifts?.open ?? null },
      (label) => this.trackPage(label),
      Math.max(sectionNamed(this.page.parameters.subpage), 0),
    ),
  )

  /** The sections are drawn after the first frame, so that the page opens at once. */
  readonly showsSections = reactive(false)

  constructor(readonly page: Layer) {
    super()
    const { arguments: known } = page
    if (known instanceof UserInfoModel) this.store.person(this.userId).showMeanwhile(known)
    this.own(whenTrue(this.soundPlayer.isOn, () => void (this.showSoundCardBubble.value = false)))
    page.onAskedAgain = this.showRequestedTab
    const isKnown = this.user.peek() !== null
    if (!isKnown) void this.loadOrToast()
    this.later(0, () => {
      this.showsSections.value = true
      this.sections.notifyShown()
      if (isKnown) void this.loadOrToast()
      void find('ImManager').getUserStatus([this.userId])
      if (!this.isOwn) void this.loadCp()
      preloadPage('/imagesPreview')
    })
  }

  private openGifts() {
    return privateGiftPanel(this.page, this.userId, { pageName: '个人主页', topUpScene: '守护' }, () => {
      void this.loadCounts()
      void this.sections.reload()
    })
  }

  private showRequestedTab = ({ subpage }: Layer['parameters']) => {
    const at = sectionNamed(subpage)
    if (at >= 0) this.sections.tabs.select(at)
  }

  private trackPage(label: string) {
    trackEvent('user_page', { enter_type: this.scene, user_id: this.userId, subpage_name: label })
  }

  private readonly loadCounts = this.own(
    upToDate(() => fetchSocialProfile(this.userId), {
      show: ({ data }) => {
        if (data) this.counts.value = data
      },
      on: ['follows', 'blocks', 'relations'],
    }),
  )

  /** For the badge beside their face. */
  private readonly loadCp = this.own(upToDate(() => seenRelations(this.userId).load(), { on: ['relations'] }))

  readonly load = this.own(
    upToDate(
      () => {
        this.failure.value = null
        this.loadCounts.freshen()
        return Promise.all([fetchUserDetail(this.userId, { includeSoundCard: true }), fetchUserAlbum(this.userId)])
      },
      {
        show: ([detail, album]) => {
          batch(() => {
            if (album.data) this.seen.album.value = album.data
            if (!this.user.peek()) this.failure.value = detail
            this.seen.hasLoaded.value = true
            if (detail.data) this.seen.isTold.value = true
          })
          if (detail.data?.soundCard?.url) this.showVoiceHintOnce()
        },
      },
    ),
  )

  private async loadOrToast() {
    const [detail] = (await this.load()) ?? []
    if (detail?.isSuccess === false && this.user.peek()) showToast(detail.message || tr('请求失败'))
  }

  private showVoiceHintOnce() {
    if (LocalStore.get('showed_sound_card_bubble')) return
    LocalStore.put('showed_sound_card_bubble', true)
    this.showSoundCardBubble.value = true
  }

  refresh = () => Promise.all([this.loadOrToast(), this.sections.reload()])

  chat = () => {
    const parameters = this.scene ? { scene: this.scene } : undefined
    void navigateTo('/chatDetails', { arguments: this.userId, parameters })
  }

  /** Null where there is nothing to do. */
  readonly openMoreActions = computed(() => {
    const { value: user } = this.user
    if (!user || SYSTEM_ACCOUNTS.includes(this.userId)) return null
    if (this.isOwn) return this.edit
    // Refresh even after a failure: the block may have been done though its answer was lost. What the person wrote
    // is hidden and comes back with it.
    return () =>
      showPersonOptions(user, () => {
        if (!this.isClosed) void this.refresh()
      })
  })

  private edit = () => navigateTo('/settingMineInfo')
}
