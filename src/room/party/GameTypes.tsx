/*
 * Draws the games of the party page as tiles, either as a short row or as the full list in two
 * rows. Both read the controller's `gameTypes` while they render, so they follow the order it sets
 * after a game is played. A tap on a game goes to `party.matchGame`; the last tile of the short
 * row selects the tab with the full list instead.
 */
import { tr } from '../../core/translations'
import type { RoomGameModel } from '../../models/game'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import type { PartyPageController } from './PartyPageController'

/**
 * Rounds up, so the first part is never the shorter one: 7 games give 4 and leave 3, and a single
 * game stays in it.
 */
const firstHalf = (games: readonly RoomGameModel[]) => games.slice(0, Math.ceil(games.length / 2))

interface TileProps {
  name: string
  image: string
  isSmall?: boolean
  onTap: () => unknown
}

const Tile = ({ name, image, isSmall, onTap }: TileProps) => (
  <AppButton
    class={`relative shrink-0 overflow-hidden text-start font-semibold ${isSmall ? 'h-60 w-66 rounded-12 text-10 lang-zh:text-11' : 'h-80 w-88 rounded-16 text-13'}`}
    onTap={onTap}
  >
    <AppImage class="absolute inset-0 size-full" source={image} />
    <span class={`absolute line-clamp-2 leading-[1.1] ${isSmall ? 'inset-x-7 bottom-6' : 'inset-x-10 bottom-8'}`}>
      {name}
    </span>
  </AppButton>
)

/** Shown while the games load, so that nothing below jumps. */
const WaitingTiles = () => (
  <div class="mt-8 flex shrink-0 gap-10 px-20" aria-hidden="true">
    {[0, 1, 2].map((at) => (
      <span key={at} class="h-60 w-66 rounded-12 bg-white/5" />
    ))}
  </div>
)

/** The first half of the games, and a tile that leads to all of them. */
export const GameTypeRow = ({ party }: { party: PartyPageController }) => {
  const games = party.gameTypes.value
  // Null means not loaded yet and keeps the space; an empty list is an answer, and takes none.
  if (!games) return <WaitingTiles />
  if (games.length === 0) return null
  return (
    <div class="scroll-row mt-8 flex shrink-0 gap-10 px-20">
      {firstHalf(games).map((game) => (
        <Tile key={game.gameId} isSmall name={game.name} image={game.homeIcon} onTap={() => party.matchGame(game)} />
      ))}
      <Tile isSmall name={tr('更多')} image="assets/images/rank/game_more.png" onTap={party.showAllGames} />
    </div>
  )
}

/** All games in two rows that move together. */
export const AllGameTypes = ({ party }: { party: PartyPageController }) => {
  const games = party.gameTypes.value
  if (!games?.length) return null
  // The second row starts where the first ends, so no game is lost or drawn twice. With one game
  // it is empty, and `empty:hidden` drops it along with its margin.
  const first = firstHalf(games)
  return (
    <div class="scroll-row mt-8 shrink-0 px-20">
      {[first, games.slice(first.length)].map((row, at) => (
        <div key={at} class="mb-10 flex w-max gap-10 empty:hidden">
          {row.map((game) => (
            <Tile key={game.gameId} name={game.name} image={game.homeIcon} onTap={() => party.matchGame(game)} />
          ))}
        </div>
      ))}
    </div>
  )
}
