import { AppImage } from '../../ui/picture/AppImage'
import { DRAW_MS } from './LuckyTreeController'

const DROPS = Array.from({ length: 18 }, (_, at) => ({
  left: 22 + ((at * 37) % 56),
  delay: ((at * 5) % 18) / 18,
  size: 14 + ((at * 7) % 10),
}))

/** Drops that fall on the tree, as long as it is fertilised. Each is a small picture that the browser moves alone. */
export const Watering = () => (
  <div class="lucky-tree-watering" style={{ '--draw': `${DRAW_MS}ms` }} data-name="watering">
    <span class="lucky-tree-glow" />
    {DROPS.map(({ left, delay, size }, at) => (
      <span key={at} style={{ left: `${left}%`, animationDelay: `${delay * -DRAW_MS}ms` }}>
        <AppImage source="assets/images/room/luck_tree/drop.png" width={size} height={size} />
      </span>
    ))}
  </div>
)
