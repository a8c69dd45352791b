/*
 * Lets somebody edit their own profile one item at a time. It loads the sound card and the album
 * for display, while the record itself comes from the shared user store and is fetched only if it
 * is not there yet. Texts are written in a sheet that closes once the server has taken them; the
 * album and the sound card have pages of their own.
 */
import { birthDateOf } from '../../core/birthDateOf'
import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { navigateTo } from '../../core/navigation'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { closeWhenDone } from '../../net/closeWhenDone'
import { loadable } from '../../net/loadable'
import { serverNow } from '../../platform/serverClock'
import { showInputSheet } from '../../ui/layers/showInputSheet'
import { runAction } from '../../ui/runAction'
import { askBirthday } from '../askBirthday'
import { refreshSelfInfo } from '../ownUser'
import { maybeShowRatingPrompt } from '../rating/ratingPrompts'
import { changeAvatar } from './changeAvatar'
import {
  fetchSoundCardInfo,
  fetchUserAlbum,
  NICKNAME_LIMIT,
  type ProfileChanges,
  SHORT_INTRO_LIMIT,
} from './profileApi'
import { SoundCardPlayer } from './SoundCardPlayer'
import { updateProfile } from './updateProfile'

/** Each change goes to the server at once. */
export class EditProfileController extends Controller {
  /**
   * Has to come first, because the fields below already read from it while they are being set.
   */
  private readonly user = find('UserStore')
  /** Nothing is edited before it is known. */
  readonly me = this.user.mineInfo
  readonly soundCard = this.own(loadable(() => fetchSoundCardInfo(this.user.userId)))
  /**
   * Follows the signal of the sound card, so it can be made before the card has been loaded.
   */
  readonly soundPlayer = this.own(new SoundCardPlayer(this.soundCard.signal))
  readonly album = this.own(loadable(() => fetchUserAlbum()))

  constructor() {
    super()
    if (!this.me.peek()) void refreshSelfInfo()
    void this.soundCard.load()
    void this.album.load()
  }

  editAvatar = () => changeAvatar(this)

  editNickname = () =>
    showInputSheet({
      title: tr('昵称'),
      maxLength: NICKNAME_LIMIT,
      initialText: this.me.peek()?.nickname,
      // The sheet stays with what was written until the server has taken it. An empty text changes nothing.
      confirmCheck: (nickname, sheet) => !nickname || this.saveWritten(sheet, { nickname }),
    })

  editSignature = async () => {
    const shortIntro = await showInputSheet({
      title: tr('个性签名'),
      maxLength: SHORT_INTRO_LIMIT,
      multiline: true,
      initialText: this.me.peek()?.shortIntro,
      confirmCheck: (shortIntro, sheet) => !shortIntro || this.saveWritten(sheet, { shortIntro }),
    })
    // A dismissed sheet or an empty text ends here without the prompt.
    if (shortIntro) void maybeShowRatingPrompt('完善个性签名')
  }

  editBirthday = async () => {
    // The picker begins at the known birthday, or at the server's present time if birthDateOf
    // gives none.
    const birthday = await askBirthday(birthDateOf(this.me.peek()?.birthday ?? 0) ?? new Date(serverNow()))
    if (birthday) await runAction(this, () => updateProfile({ birthday: birthday.getTime() }))
  }

  /**
   * Hands over what is known of the card at the moment of the tap, which may still be nothing.
   */
  openSoundCard = () => navigateTo('/soundCard', { arguments: { soundCard: this.soundCard.peek() } })
  openAlbum = () => navigateTo('/settingMinePhotos')

  /**
   * Turns the outcome into the yes or no that the sheet asks for: null from runAction means no,
   * and the written text stays open.
   */
  private saveWritten = async (sheet: Layer, changes: ProfileChanges) =>
    (await runAction(this, () => closeWhenDone(sheet, updateProfile(changes)))) !== null
}
