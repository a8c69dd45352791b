import { birthDateOf } from '../../core/birthDateOf'
import { Controller } from '../../core/Controller'
import { navigateTo } from '../../core/navigation'
import { reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { upToDate } from '../../core/upToDate'
import { SoundCardModel, type UserPhotoModel } from '../../models/user'
import { serverNow } from '../../platform/serverClock'
import { showInputSheet } from '../../ui/layers/showInputSheet'
import { runAction } from '../../ui/runAction'
import { askBirthday } from '../askBirthday'
import { maybeShowRatingPrompt } from '../rating/ratingPrompts'
import { changeAvatar } from './changeAvatar'
import { fetchSoundCardInfo, fetchUserAlbum, NICKNAME_LIMIT, type ProfileChanges, SIGNATURE_LIMIT } from './profileApi'
import { SoundCardPlayer } from './SoundCardPlayer'
import { updateProfile } from './updateProfile'

/** Each change goes to the server at once. */
export class EditProfileController extends Controller {
  private readonly user = find('UserStore')
  readonly me = this.user.mineInfo
  /** Null while it loads. */
  readonly soundCard = reactive<SoundCardModel | null>(null)
  readonly soundPlayer = this.own(new SoundCardPlayer(this.soundCard))
  readonly album = reactive<readonly UserPhotoModel[]>([])

  constructor() {
    super()
    void this.loadSoundCard()
    void this.loadAlbum()
  }

  editAvatar = () => changeAvatar(this)

  editNickname = () =>
    showInputSheet({
      title: tr('昵称'),
      maxLength: NICKNAME_LIMIT,
      initialText: this.me.peek()?.nickname,
      // The sheet stays with what was written until the server has taken it. An empty text changes nothing.
      confirmCheck: (nickname) => !nickname || this.save({ nickname }),
    })

  editSignature = async () => {
    const signature = await showInputSheet({
      title: tr('个性签名'),
      maxLength: SIGNATURE_LIMIT,
      multiline: true,
      initialText: this.me.peek()?.shortIntro,
      confirmCheck: (shortIntro) => !shortIntro || this.save({ shortIntro }),
    })
    if (signature) void maybeShowRatingPrompt('完善个性签名')
  }

  editBirthday = async () => {
    const birthday = await askBirthday(birthDateOf(this.me.peek()?.birthday ?? 0) ?? new Date(serverNow()))
    if (birthday) await this.save({ birthday: birthday.getTime() })
  }

  openSoundCard = () => navigateTo('/soundCard', { arguments: { soundCard: this.soundCard.peek() } })
  openAlbum = () => navigateTo('/settingMinePhotos')

  private readonly loadSoundCard = this.own(
    upToDate(() => fetchSoundCardInfo(this.user.userId), {
      show: ({ data }) => {
        this.soundCard.value = data ?? this.soundCard.peek() ?? SoundCardModel.none
      },
    }),
  )
  private readonly loadAlbum = this.own(
    upToDate(fetchUserAlbum, {
      show: ({ data }) => {
        if (data) this.album.value = data
      },
    }),
  )

  private save = async (changes: ProfileChanges) => (await runAction(this, () => updateProfile(changes))) !== null
}
