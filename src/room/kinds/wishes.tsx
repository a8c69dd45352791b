/*
 * Hands wish messages to `room.wishes`, and writes a row on the public screen when a gift wish is
 * fulfilled. The row has two sentences, chosen by whether another wish gift follows, each in three
 * languages.
 */
import { deviceLanguage } from '../../core/translations/language'
import type { WishModel } from '../../models/wish'
import type { DrawRow } from '../messages/ScreenRow'
import { GoldSpan, NameSpan, ScreenRowBox } from '../messages/screenRowParts'
import { roomMessage } from './roomMessage'

/** Says whose wish was fulfilled, and by whom. Written out for each language, since the order of names differs. */
const WishCompleteLine: DrawRow<WishModel> = ({ data: { user, sender, wishGift, nextWishGift } }) => {
  const [wisher, supporter] = [<NameSpan user={user} />, <NameSpan user={sender} />]
  // May be undefined, and then the sentence simply has a gap where the gift would stand.
  const gift = wishGift?.gift.name
  // With a next gift only one of the wishes is done, and the supporter is named too; without one
  // the whole round is.
  return <ScreenRowBox class="rounded-12!">{(nextWishGift ? oneOfThem : allOfThem)()}</ScreenRowBox>

  // In Chinese and English this sentence names no gift, in Japanese it does.
  function allOfThem() {
    const language = deviceLanguage()
    if (language === 'zh') return <>恭喜! {wisher} 完成了本期礼物心愿</>
    if (language === 'en') return <>Congratulations! {wisher} fulfilled the current gift wish!</>
    return (
      <>
        おめでとうございます! {wisher} さんが {gift} を達成しました
      </>
    )
  }

  function oneOfThem() {
    // Whatever is neither `zh` nor `en` falls through to Japanese, here and in `allOfThem`.
    const language = deviceLanguage()
    if (language === 'zh') {
      return (
        <>
          wow! {supporter} 助力 {wisher} 完成了 {gift} <GoldSpan>礼物心愿</GoldSpan>
        </>
      )
    }
    if (language === 'en') {
      return (
        <>
          Wow! {supporter} helped {wisher} fulfill the {gift} <GoldSpan>gift wish!</GoldSpan>
        </>
      )
    }
    return (
      <>
        わお {supporter} さんが {wisher} さんの {gift} <GoldSpan>ギフト願いを叶えました</GoldSpan>
      </>
    )
  }
}

export const wishTasksUpdate = roomMessage('wish_tasks_update', {
  apply: (room, { wishTasks }) => room.wishes.onTasksUpdate(wishTasks),
})

export const wishGiftProcess = roomMessage('wish_gift_process', {
  apply(room, wish) {
    room.wishes.onGiftProcess(wish)
    // The kind has no `Row`, since most steps of progress should not show: only a fulfilled gift
    // adds one, after `room.wishes` has taken the step.
    if (wish.wishGift?.isFulfilled) room.messages.addLocalMessage(WishCompleteLine, wish)
  },
})
