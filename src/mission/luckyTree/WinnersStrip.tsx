import { tr } from '../../core/translations'
import type { LTNoticeModel } from '../../models/luckyTree'
import { MarqueeTicker } from '../../ui/marquee/MarqueeTicker'

const SPEED = 60

/** Who has won what, running by. */
export const WinnersStrip = ({ notice }: { notice: readonly LTNoticeModel[] }) => (
  <div class="lucky-tree-strip" data-name="winners">
    {notice.length > 0 && (
      <MarqueeTicker speed={SPEED} isDraggable={false} class="w-full">
        <div class="flex">
          {notice.map(({ userId, nickname, prize }, at) => (
            <span key={`${userId} ${at}`} class="pr-40 whitespace-nowrap">
              {tr('恭喜 ')}
              <b class="text-white">{nickname}</b> {tr('获得了')}
              <b class="text-[#ffe284]">{prize.map(({ name, num }) => `${name}×${num}`).join(tr('，'))}</b>
            </span>
          ))}
        </div>
      </MarqueeTicker>
    )}
  </div>
)
