import { Controller } from '../../core/Controller'
import { clearStackTo } from '../../core/navigation'
import { computed, reactive } from '../../core/reactive'
import { cutToDisplayLength } from '../../core/textLength'
import { tr } from '../../core/translations'
import { RandomTextScene } from '../../models/randomText'
import { showLoading } from '../../ui/loading'
import { showToast } from '../../ui/toast'
import { fetchOtherText, fillUserInfo } from '../accountApi'
import { askBirthday, isAdult } from '../askBirthday'
import { NICKNAME_LIMIT } from '../profile/profileApi'
import { Gender, type GenderValue } from './gender'
import { markRegistered } from './registration'
import { runPostLoginTasks } from './sessionRoutines'

export class RegisterInfoController extends Controller {
  readonly nickname = reactive('')
  readonly birthday = reactive(new Date(1995, 0, 1))
  readonly gender = reactive<GenderValue>(Gender.female)
  /** Null until everything is there. */
  readonly submit = computed(() =>
    this.gender.value !== Gender.none && this.nickname.value !== '' && isAdult(this.birthday.value)
      ? this.register
      : null,
  )

  selectGender = (gender: GenderValue) => {
    this.gender.value = gender
  }

  limitNickname = (text: string) => cutToDisplayLength(text, NICKNAME_LIMIT)

  fillRandomNickname = async () => {
    const fresh = this.latest('nickname')
    const answer = await fetchOtherText(this.nickname.peek(), RandomTextScene.nickname, this.gender.peek())
    if (fresh() && answer.isSuccess) this.nickname.value = answer.data ?? ''
  }

  pickBirthday = async () => {
    const picked = await askBirthday(this.birthday.peek())
    if (picked) this.birthday.value = picked
  }

  private register = async () => {
    const fill = () => fillUserInfo(this.birthday.peek().getTime(), this.gender.peek(), this.nickname.peek())
    const answer = await showLoading(fill, this)
    if (this.isClosed) return
    if (!answer.isSuccess) return showToast(`${tr('注册失败')}: ${answer.errorMessage}`)
    markRegistered()
    void runPostLoginTasks('')
    void clearStackTo('/main')
  }
}
