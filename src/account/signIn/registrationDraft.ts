import { LocalStore } from '../../core/LocalStore'
import { find } from '../../core/services'
import { storedModel } from '../../core/storedModel'
import { int, Model, text } from '../../models/Model'

/** What has been filled in while signing up, and by which account. */
class RegistrationDraft extends Model('RegistrationDraft', {
  user_id: int,
  nickname: text,
  birthday: int,
  gender: int,
}) {}

/** What this account has filled in before a reload or a step back, or null. */
export function registrationDraft() {
  const draft = storedModel('registration_draft', RegistrationDraft)
  return draft?.userId === find('UserStore').userId ? draft : null
}

export const keepRegistrationDraft = (nickname: string, birthday: Date, gender: number) =>
  LocalStore.put(
    'registration_draft',
    RegistrationDraft.whole({
      userId: find('UserStore').userId,
      nickname,
      birthday: birthday.getTime(),
      gender,
    }).toJson(),
  )
