import { Controller } from '../../core/Controller'
import { onLayerOpened } from '../../core/layers'
import { navigateTo } from '../../core/navigation'
import { find } from '../../core/services'
import { Voice } from '../../media/Voice'
import type { HomeHandpickModel } from '../../models/meet'
import type { HandpickSoundCardModel } from '../../models/user'
import { asSinglePage } from '../../net/asSinglePage'
import { PagedListController } from '../../ui/list/PagedListController'
import { openPerson } from '../../ui/people/openPerson'
import { fetchRecommendedUsers } from './meetApi'

const SCENE = '遇见心动'

/** People to meet. Their voices play in place, one at a time. */
export class HandpickController extends Controller {
  /** The server sends the whole list at once. */
  readonly users = this.own(new PagedListController(asSinglePage(fetchRecommendedUsers), ({ userId }) => userId))
  private readonly voice = this.own(new Voice())

  constructor() {
    super()
    this.own(onLayerOpened(() => this.voice.stop()))
  }

  /** Whether this voice plays, or is about to. */
  voiceStateOf = ({ url }: HandpickSoundCardModel): 'loading' | 'playing' | null => {
    const { value: state } = this.voice.playerState
    return url === this.voice.source.value && (state === 'loading' || state === 'playing') ? state : null
  }

  secondsOf(card: HandpickSoundCardModel): number {
    if (!this.voiceStateOf(card)) return card.duration
    const wholeMs = this.voice.durationMs.value || card.duration * 1000
    return Math.min(999, Math.max(0, Math.floor((wholeMs - this.voice.positionMs.value) / 1000)))
  }

  toggleVoice = (card: HandpickSoundCardModel) =>
    this.voiceStateOf(card) ? this.voice.stop() : void this.voice.play(card.url)

  openUser = ({ userId }: HomeHandpickModel) => openPerson(userId, SCENE)
  sayHi = ({ userId }: HomeHandpickModel) =>
    navigateTo('/chatDetails', { arguments: userId, parameters: { scene: SCENE } })

  /** A tap on the avatar: enters the room where the person is, else opens their page. */
  visit = (user: HomeHandpickModel) =>
    user.roomInfo ? find('RoomManager').enterRoom(user.roomInfo.roomId, '首页用户头像在房状态') : this.openUser(user)
  watch = ({ roomInfo }: HomeHandpickModel) => find('RoomManager').enterRoom(roomInfo!.roomId, '首页固定房间推荐位')
}
