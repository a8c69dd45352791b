/*
 * Shows the games that rooms can play in a bottom sheet and switches the room to the one picked.
 * The controller loads the list as soon as it is made and keeps the whole answer, so that the view
 * can tell loading, failure, an empty list and games apart. A pick goes through a confirmation and
 * then the room's game service; the sheet closes only once that reports success.
 */
import type { Layer } from '../../core/layers'
import { reactive } from '../../core/reactive'
import { atHand, screen } from '../../core/Slot'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import type { RoomGameModel } from '../../models/game'
import type { ApiResponse } from '../../net/ApiResponse'
import { AppButton } from '../../ui/AppButton'
import { BottomSheetFrame } from '../../ui/layers/BottomSheetFrame'
import { openSheet } from '../../ui/layers/open'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import { showLoading } from '../../ui/loading'
import { AppImage } from '../../ui/picture/AppImage'
import { failureKind, StatusView } from '../../ui/StatusView'
import type { RoomController } from '../RoomController'
import { RoomSheetController } from '../RoomSheetController'
import { fetchRoomGames } from './gamesApi'

type Sheet = Layer<{ room: RoomController }>

class GameCenterController extends RoomSheetController {
  /** Null while they load. */
  readonly games = reactive<ApiResponse<readonly RoomGameModel[]> | null>(null)

  constructor(sheet: Sheet) {
    super(sheet)
    void this.loadGames()
  }

  /**
   * An arrow field, as `pickGame` is: `Games` takes both off the controller and hands them on
   * without it, and `this` must still hold.
   */
  loadGames = async () => {
    // A later call makes this one stale, so a slow first answer can't replace that of a retry.
    const fresh = this.latest('games')
    this.games.value = null
    const answer = await fetchRoomGames()
    if (fresh()) this.games.value = answer
  }

  pickGame = async ({ gameId, name }: RoomGameModel) => {
    // Read when tapped, just to word the question; a room that plays nothing is asked about
    // entering game mode instead.
    const isPlaying = this.room.state.playedGame.peek() !== null
    const isSure = await showConfirmDialog('room_game_list_alert', {
      message: tr(isPlaying ? '游戏正在进行中，是否切换新游戏？' : '确认切换到游戏模式吗？'),
      confirmText: tr('确认切换'),
    })
    // The sheet may have closed while the question stood.
    if (!isSure || this.isClosed) return
    trackEvent('voice_chat_room_game_change_click', { click_content: name })
    // False leaves the sheet open for another pick; `switchRoomGame` has then told the reason in a
    // toast.
    if (await showLoading(() => this.room.games.switchRoomGame(gameId), this)) this.sheet.close()
  }
}

const gameCenter = atHand(
  screen(
    (sheet: Sheet) => new GameCenterController(sheet),
    (center) => <RoomGameListSheet center={center} />,
  ),
)

/** Lets a manager choose a game for the room. */
export const showRoomGameListSheet = (room: RoomController) =>
  openSheet('/room_game_list_sheet', gameCenter, { room }, { barrierOpacity: 0 })

const RoomGameListSheet = ({ center }: { center: GameCenterController }) => (
  <BottomSheetFrame>
    <h2 class="pt-16 pb-20 text-center text-16 font-semibold">{tr('游戏中心')}</h2>
    <div class="min-h-140 pb-24">
      <Games center={center} />
    </div>
  </BottomSheetFrame>
)

function Games({ center: { games, loadGames, pickGame } }: { center: GameCenterController }) {
  const answer = games.value
  if (!answer) return <StatusView compact kind="loading" />
  // Comes before the check for an empty list, so that a failure offers a retry and doesn't read as
  // "no games".
  if (!answer.isSuccess)
    return <StatusView compact kind={failureKind(answer)} text={answer.errorMessage} onTap={loadGames} />
  if (!answer.data?.length) return <StatusView compact kind="empty" text={tr('暂无游戏')} />
  return (
    <div class="grid grid-cols-4 gap-x-16 gap-y-24 px-20">
      {answer.data.map((game) => (
        <AppButton key={game.gameId} class="flex-col justify-start gap-8 text-14" onTap={() => pickGame(game)}>
          <AppImage class="aspect-square w-full rounded-16" source={game.icon} />
          <span class="-mx-6 line-clamp-2 w-[calc(100%+12px)] text-center leading-18 @max-[374px]:text-12">
            {game.name}
          </span>
        </AppButton>
      ))}
    </div>
  )
}
