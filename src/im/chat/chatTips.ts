import { find } from '../../core/services'
import { type AppText, tr } from '../../core/translations'
import { SystemTip, TipSegment } from '../../models/chatKinds'
import { customContent, writeMessage } from '../writeMessage'

/** Adds a small text to a chat that only this device shows. Segments with a `url` are links. */
const insertTip = (peer: number, ...segments: Partial<TipSegment>[]) =>
  find('ImConversationService').insertLocalMessage(
    writeMessage(
      peer,
      customContent('system_tip', SystemTip.of({ richText: segments.map((one) => TipSegment.of(one)) })),
    ),
  )

export const insertIntimacyHintTip = (peer: number) =>
  insertTip(
    peer,
    { text: tr('亲密值达到20就可以点亮你们的') },
    { text: tr('亲密等级'), url: `pelmo://relationship_chat_sheet?target_uid=${peer}` },
    { text: tr('啦~') },
  )

export const insertSayHiLimitTip = (peer: number) =>
  insertTip(peer, { text: tr('24h 内打招呼限超过上限，等待对方回应') })

/** Offers VIP to whoever has reached a limit for greetings. `scene` names that limit, for statistics. */
export const insertVipTip = (peer: number, text: AppText, scene: string) =>
  insertTip(
    peer,
    { text: tr(text) },
    { text: tr('点我开通'), url: `pelmo://${encodeURIComponent(`vip_buy_sheet?scene=${encodeURIComponent(scene)}`)}` },
  )
