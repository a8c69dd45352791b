/*
 * Draws one card in the row of intimacy bands from the band's settings and the pair's level and
 * points. `levelBandLook` does the reckoning, fed with the points of each level from the config
 * service, and the card turns the result into colours, a bar with marks and a line of text. The
 * headline follows `state`, which comes from the level, while the background follows `isReached`,
 * which comes from the points.
 */
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import type { LevelIntimacyConfModel } from '../../models/intimacy'
import type { IntimacyModel } from '../../models/user'
import { AppButton } from '../../ui/AppButton'
import { parseHexColor } from '../../ui/parseHexColor'
import { AppImage } from '../../ui/picture/AppImage'
import { levelBandLook } from './levelBand'

const GREY = '#e5e5e5'

/** One colour, or two with a comma between them. */
function barColors(text: string): [string, string] {
  // A text without a comma uses its one colour for both ends, and parts after the second are
  // dropped. A part that `parseHexColor` can't read becomes grey, so the gradient always gets two
  // colours.
  const [first = GREY, second = first] = text.split(',').map((part) => parseHexColor(part.trim()) ?? GREY)
  return [first, second]
}

interface Props {
  band: LevelIntimacyConfModel
  pair: IntimacyModel
  /**
   * Null leaves out the upgrade button, which otherwise stands only on the card whose state is
   * "here".
   */
  onUpgrade: (() => void) | null
}

/** One band of intimacy levels: how far the two have come in it, and how many points are missing. */
export function LevelBandCard({ band, pair, onUpgrade }: Props) {
  const config = find('IntimacyConfigService')
  // A level that the settings don't hold counts as 0 points, which `levelBandLook` takes as not
  // known.
  const look = levelBandLook(band, pair, (level) => config.findLevel(level)?.exp ?? 0)
  const color = parseHexColor(band.textColor) ?? '#fff'
  const background = look.isReached
    ? band.bgImg
      ? `url("${band.bgImg}") center/cover`
      : `linear-gradient(120deg, color-mix(in srgb, ${color} 40%, #10101a), #ffffff1f)`
    : '#ffffff14'
  return (
    <section
      class="relative h-104 w-scaled-325 shrink-0 snap-center rounded-16 pt-13 pr-96 pl-16 text-12"
      style={{ background }}
    >
      <AppImage
        class={`absolute top-8 right-4 ${look.state === 'locked' ? 'opacity-40' : ''}`}
        source={band.icon}
        width={88}
        height={88}
      />
      <div class="flex h-24 items-center gap-12 text-16 font-semibold" style={{ color }}>
        {look.state === 'reached' && tr('已达成🎉')}
        {look.state === 'locked' && <span class="text-[#e5e5e5]">🔒 {tr('未解锁')}</span>}
        {look.state === 'here' && (
          <>
            <i class="font-number font-extrabold">Lv.{pair.intimacyLevel}</i>
            {onUpgrade && (
              <AppButton class="h-24 rounded-12 bg-white px-10 text-12 font-medium text-page" onTap={onUpgrade}>
                {tr('去升级')}
              </AppButton>
            )}
          </>
        )}
      </div>
      <div class="relative mt-16 h-4 rounded-2 bg-white/20">
        <div
          class="h-full rounded-2"
          style={{
            width: `${look.fill * 100}%`,
            background: `linear-gradient(90deg, ${barColors(band.progressBarColor).join()})`,
          }}
        />
        {look.marks.map((at) => (
          <span key={at} class="absolute top-0 size-4 rounded-2 bg-white/60" style={{ left: `${at * 100}%` }} />
        ))}
      </div>
      <p class="mt-10 flex justify-between gap-4 whitespace-nowrap text-white/60">
        <span class="font-number">Lv.{band.minLevel}</span>
        <span class="truncate">{look.missing && missingText(look.missing)}</span>
        <span class="font-number">Lv.{band.maxLevel || 1}</span>
      </p>
    </section>
  )
}

/**
 * The number means two things: for "next" the points still missing, for "band" the total at which
 * the band begins. With 540 points and the next level at 600 it is 60; for a locked band that
 * begins at 700 it is 700.
 */
const missingText = ({ to, points }: { to: 'next' | 'band'; points: number }) =>
  (to === 'next' ? tr('还需%升级') : tr('亲密值需达到%')).replace('%', String(points))
