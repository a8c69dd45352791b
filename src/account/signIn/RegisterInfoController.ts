/*
 * Holds the answers of the registration form and sends them to the server. Every change is kept as
 * a draft, from which the fields start when the page is opened again. `submit` offers `register`
 * only while the answers are complete. After a success the draft is deleted, the registration is
 * marked, and the main page replaces the stack.
 */
import { Controller } from '../../core/Controller'
import { LocalStore } from '../../core/LocalStore'
import { clearStackTo } from '../../core/navigation'
import { computed, effect, reactive } from '../../core/reactive'
import { cutToDisplayLength } from '../../core/textLength'
import { tr } from '../../core/translations'
import { dayOfBirth } from '../../models/dayOfBirth'
import { RandomTextScene } from '../../models/randomText'
import { showLoading } from '../../ui/loading'
import { showToast } from '../../ui/toast'
import { fetchOtherText, fillUserInfo } from '../accountApi'
import { askBirthday, isAdult } from '../askBirthday'
import { NICKNAME_LIMIT } from '../profile/profileApi'
import { Gender, type GenderValue } from './gender'
import { markRegistered } from './registration'
import { keepRegistrationDraft, registrationDraft } from './registrationDraft'
import { runPostLoginTasks } from './sessionRoutines'

/** The page after the first sign-in, which asks for gender, nickname and birthday. */
export class RegisterInfoController extends Controller {
  /**
   * Must stay the first field: the initial values below read it, and fields are set in the order
   * they are written.
   */
  private readonly draft = registrationDraft()
  readonly nickname = reactive(this.draft?.nickname ?? '')
  /**
   * Months count from 0, so without a draft this is 1 January 1995.
   */
  readonly birthday = reactive(this.draft ? dayOfBirth(this.draft.birthday) : new Date(1995, 0, 1))
  /**
   * Anything but male in the draft becomes female, so the form never starts with `Gender.none`.
   */
  readonly gender = reactive<GenderValue>(this.draft?.gender === Gender.male ? Gender.male : Gender.female)
  /** Null until everything is there. */
  readonly submit = computed(() =>
    this.gender.value !== Gender.none && this.nickname.value !== '' && isAdult(this.birthday.value)
      ? this.register
      : null,
  )

  constructor() {
    super()
    // Reads all three values, so that a change of any one saves the draft.
    this.own(effect(() => keepRegistrationDraft(this.nickname.value, this.birthday.value, this.gender.value)))
  }

  selectGender = (gender: GenderValue) => {
    this.gender.value = gender
  }

  limitNickname = (text: string) => cutToDisplayLength(text, NICKNAME_LIMIT)

  fillRandomNickname = async () => {
    const fresh = this.latest('nickname')
    const answer = await fetchOtherText(this.nickname.peek(), RandomTextScene.nickname, this.gender.peek())
    // An answer overtaken by a newer request is dropped, and a failed one leaves the name alone. A
    // success without data empties the name, which also turns `submit` to null.
    if (fresh() && answer.isSuccess) this.nickname.value = answer.data ?? ''
  }

  pickBirthday = async () => {
    const isLast = this.latest('birthday')
    const picked = await askBirthday(this.birthday.peek())
    if (picked && isLast()) this.birthday.value = picked
  }

  private register = async () => {
    const fill = () => fillUserInfo(this.birthday.peek().getTime(), this.gender.peek(), this.nickname.peek())
    const answer = await showLoading(fill, this)
    // With the page gone there must be neither a toast nor a jump to the main page. On failure the
    // draft stays and the person can try again.
    if (this.isClosed) return
    if (!answer.isSuccess) return showToast(`${tr('注册失败')}: ${answer.errorMessage}`)
    LocalStore.delete('registration_draft')
    markRegistered()
    void runPostLoginTasks('')
    void clearStackTo('/main')
  }
}
