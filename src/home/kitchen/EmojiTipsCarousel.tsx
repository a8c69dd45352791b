import { useEffect, useState } from 'preact/hooks'
import type { EmojiKitchenTips } from '../../models/kitchen'
import { AppImage } from '../../ui/picture/AppImage'

const STEP_MS = 900

/** Dishes that pass by while a match is looked for. The middle one is large, with its name below. */
export function EmojiTipsCarousel({ tips }: { tips: readonly EmojiKitchenTips[] }) {
  const [centre, setCentre] = useState(0)
  useEffect(() => {
    if (tips.length < 2) return
    const timer = setInterval(() => setCentre((before) => before + 1), STEP_MS)
    return () => clearInterval(timer)
  }, [tips])
  if (tips.length === 0) return null
  // Each keeps its element while it moves on by one place, so that the browser can animate it.
  const seen = [-1, 0, 1, 2].map((place) => ({ place, at: centre + place }))
  const tipAt = (at: number) => tips[(at + tips.length) % tips.length]!
  return (
    <>
      <div class="kitchen-tips">
        {seen.map(({ place, at }) => (
          <span key={at} data-place={place}>
            <AppImage source={tipAt(at).emoji} width={64} height={64} />
          </span>
        ))}
      </div>
      <p class="text-12 font-semibold text-page">{tipAt(centre).title}</p>
    </>
  )
}
