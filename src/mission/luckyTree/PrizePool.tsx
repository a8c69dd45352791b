/*
 * Places eight prize tiles in two columns around its children, the first column from position 0 of
 * `game.prizes` and the second from position 4. A tap on a filled tile opens the preview as a
 * prize of chance.
 */
import type { ComponentChildren } from 'preact'
import type { LTPrisesModel } from '../../models/luckyTree'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import type { LuckyTreeController } from './LuckyTreeController'
import { showLuckTreePrizePreview } from './showLuckTreePrizePreview'

const CELLS = [0, 1, 2, 3]

interface Props {
  game: LuckyTreeController
  /** Stands in the middle. */
  children: ComponentChildren
}

/** What can be won: four things on each side of the tree. */
export const PrizePool = ({ game, children }: Props) => (
  <div class="lucky-tree-pool">
    {children}
    {[0, 4].map((first) => (
      <div key={first} class="lucky-tree-column">
        {CELLS.map((at) => (
          <Cell key={at} prize={game.prizes.value[first + at]} />
        ))}
      </div>
    ))}
  </div>
)

/**
 * While the list is shorter than eight, `prize` is undefined and an empty tile stands in, so each
 * column keeps four.
 */
const Cell = ({ prize }: { prize?: LTPrisesModel }) =>
  prize ? (
    <AppButton class="lucky-tree-cell" label={prize.name} onTap={() => showLuckTreePrizePreview(prize, 'chance')}>
      <AppImage class="size-[72%]" source={prize.icon} fit="contain" />
    </AppButton>
  ) : (
    <div class="lucky-tree-cell" />
  )
