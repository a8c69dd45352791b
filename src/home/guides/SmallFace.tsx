/*
 * Enlarges one picture to five times the width of a face and shifts it until a single face fills
 * the circle.
 */
import { assetUrl } from '../../core/assets'

/**
 * Index 7 is column 2, row 1: 50% across, 20% down.
 */
const [COLUMNS, ROWS] = [5, 6]

/** One of thirty sample avatars, cut out of one picture. */
export const SmallFace = ({ index, size, class: look = '' }: { index: number; size: number; class?: string }) => (
  <span
    class={`block shrink-0 rounded-full ${look}`}
    style={{
      width: `${size}px`,
      height: `${size}px`,
      background: `url("${assetUrl('assets/avatars/small.webp')}") ${(100 * (index % COLUMNS)) / (COLUMNS - 1)}% ${(100 * Math.floor(index / COLUMNS)) / (ROWS - 1)}% / ${COLUMNS * 100}% auto`,
    }}
  />
)
