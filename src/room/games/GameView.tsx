import './gameView.css'
import { useLayoutEffect, useRef } from 'preact/hooks'
import { tr } from '../../core/translations'
import type { OpenGame } from '../../platform/games'
import { Spinner } from '../../ui/Spinner'
import { failureKind, StatusView } from '../../ui/StatusView'
import type { RoomGameService } from './RoomGameService'

/** The room's game, which lies behind everything else, or its state while it loads or has failed. */
export const GameView = ({ games }: { games: RoomGameService }) => {
  const game = games.game.value
  const status = games.status.value
  return (
    <>
      {game && <Frame game={game} />}
      {status !== 'shown' && (
        <div class="absolute inset-x-0 top-[calc(env(safe-area-inset-top)+112px)] bottom-[calc(max(10px,env(safe-area-inset-bottom))+158px)] grid place-items-center">
          {status === 'failed' ? (
            <StatusView compact kind={failureKind(null)} text={tr('游戏加载失败')} onTap={games.reload} />
          ) : (
            <Spinner isLate />
          )}
        </div>
      )}
    </>
  )
}

// Inserted once: an iframe loads anew when it is moved in the page.
function Frame({ game }: { game: OpenGame }) {
  const box = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    game.element.title = tr('游戏')
    box.current!.replaceChildren(game.element)
  }, [game])
  return <div ref={box} class="game-view" />
}
