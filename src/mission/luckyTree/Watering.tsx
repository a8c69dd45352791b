import { DRAW_MS, type LuckyTreeController } from './LuckyTreeController'

const SHOWERS = 3
const DROPS = 5

const showers = Array.from({ length: SHOWERS }, (_, shower) => ({
  delay: `${(shower / SHOWERS) * -DRAW_MS}ms`,
  drops: Array.from({ length: DROPS }, (_, at) => {
    const place = at * SHOWERS + shower
    const size = `${10 + ((place * 7) % 8)}px`
    return { left: `${(place * 41) % 95}%`, top: `${(place * 29) % 70}px`, width: size, height: size }
  }),
}))

/**
 * Drops that fall on the tree while it is fertilised. They are there from the beginning, hidden, and drawn by CSS:
 * to create fifteen images at the tap would keep a cheap phone busy for a tenth of a second.
 */
export const Watering = ({ game }: { game: LuckyTreeController }) => (
  <div class={`lucky-tree-watering ${game.isDrawing.value ? 'is-on' : ''}`} style={{ '--draw': `${DRAW_MS}ms` }}>
    {showers.map(({ delay, drops }) => (
      <span key={delay} style={{ animationDelay: delay }}>
        {drops.map((drop) => (
          <i key={drop.left} style={drop} />
        ))}
      </span>
    ))}
  </div>
)
