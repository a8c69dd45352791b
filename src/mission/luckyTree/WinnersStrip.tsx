/*
 * Runs the winners' names and prizes past in a marquee, one span for each entry of `game.notice`.
 * Without entries the outer strip stays and no marquee is mounted. The position is part of the key
 * because the same person can win more than once.
 */
import { tr } from '../../core/translations'
import { MarqueeTicker } from '../../ui/marquee/MarqueeTicker'
import type { LuckyTreeController } from './LuckyTreeController'

const SPEED = 60

/** Who has won what, running by. */
export const WinnersStrip = ({ game: { notice } }: { game: LuckyTreeController }) => (
  <div class="lucky-tree-strip" data-name="winners">
    {notice.value.length > 0 && (
      <MarqueeTicker speed={SPEED} isDraggable={false} class="w-full">
        <div class="flex">
          {notice.value.map(({ userId, nickname, prize }, at) => (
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
