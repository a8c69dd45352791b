import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { atHand, screen } from '../../core/Slot'
import { openDialog } from '../../ui/layers/open'
import { Spinner } from '../../ui/Spinner'
import { showToast } from '../../ui/toast'
import { matchGameRoom } from './gamesApi'

/** The id of a room with a place in this game; 0: none found in five seconds; undefined: the person went back. */
export const findGameRoom = (gameId: bigint) =>
  openDialog<bigint, number>('game_match', search, gameId, { barrierOpacity: 0.12, isDismissible: false })

const SEARCH_MS = 5000
const AGAIN_MS = 1000

/** Asks for a room every second, as long as the dialog stands. */
class GameSearch extends Controller {
  constructor(private readonly dialog: Layer<bigint, number>) {
    super()
    this.later(SEARCH_MS, () => dialog.close(0))
    void this.ask()
  }

  private ask = async () => {
    const { data, status, errorMessage } = await matchGameRoom(this.dialog.arguments)
    if (this.isClosed) return
    if (status === 'success' && !data) return void this.later(AGAIN_MS, this.ask)
    if (status === 'error') showToast(errorMessage)
    this.dialog.close(data ?? 0)
  }
}

const search = atHand(
  screen(
    (dialog: Layer<bigint, number>) => new GameSearch(dialog),
    () => <Spinner size={40} isLate />,
  ),
)
