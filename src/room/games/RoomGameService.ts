import { Controller } from '../../core/Controller'
import { ScreenMetrics } from '../../core/device'
import { LocalStore } from '../../core/LocalStore'
import { logDebug } from '../../core/log'
import { onChange } from '../../core/onChange'
import { cutAt, expectAnswer } from '../../core/reachability'
import { computed, effect, reactive, untracked } from '../../core/reactive'
import { find, findOrNull } from '../../core/services'
import { baseUrlFor } from '../../core/settings'
import { tr } from '../../core/translations'
import { whenTrue } from '../../core/whenTrue'
import { RoomPlayMode, type RoomUser } from '../../models/room'
import { type OpenGame, webGames } from '../../platform/games'
import { tellOnceSeen } from '../../ui/tellOnceSeen'
import { showToast } from '../../ui/toast'
import type { RoomController } from '../RoomController'
import { updateRoomMode } from '../roomApi'
import { fetchGameCode } from './gamesApi'

const TAG = 'sud'
/** Opened for a room in game mode that names no game. */
const ANY_GAME = 1468180338417074177n
const LONGEST_TRY_MS = 30_000
/** Heights that a game leaves free: above it for the top bar and the seats, below it for comments and buttons. */
const [ABOVE, BELOW] = [112, 158]

/** Loads the game that the room plays, and closes it while the room is only a float window. */
export class RoomGameService extends Controller {
  /** Until then the button marks the games as new. */
  readonly hasClickedGame = reactive(LocalStore.get('has_clicked_game') ?? false)
  readonly game = reactive<OpenGame | null>(null)
  readonly status = reactive<'loading' | 'shown' | 'failed'>('loading')
  private readonly isPlaying = reactive(false)
  /** The game that the person came to play: they join it as soon as it has loaded, and its table has answered. */
  private gameToJoin: bigint | null = null
  /** Its page that has asked the table. One that closes meanwhile gets no answer, and the next one asks again. */
  private joining: OpenGame | null = null
  private loadingSince = Number.POSITIVE_INFINITY
  private stopExpecting = () => {}

  private readonly wanted = computed(() =>
    find('RoomManager').isMinimized.value ? null : this.room.state.playedGame.value,
  )

  constructor(
    private readonly room: RoomController,
    // Created here, so that their code is loaded with the room and not with the app.
    private readonly platform = findOrNull('GamePlatform') ?? webGames(baseUrlFor('prod')),
  ) {
    super()
    this.own(() => this.close())
    this.own(
      effect(() => {
        const gameId = this.wanted.value
        untracked(() => (gameId === null ? this.close() : void this.load(gameId)))
      }),
    )
    // A page that was on its way in a cut never comes: the browser waits for it for minutes.
    this.own(
      onChange(cutAt, (time) => this.status.peek() === 'loading' && this.loadingSince <= time && this.loadAfterCut()),
    )
  }

  /**
   * The browser may ask again over connections that died unused in the cut. Each try has longer: the line may only be slow.
   */
  private loadAfterCut(ms = 3000) {
    this.reload()
    const { loadingSince } = this
    this.later(ms, () => {
      const isSilent = this.status.peek() === 'loading' && this.loadingSince === loadingSince
      if (isSilent && ms < LONGEST_TRY_MS) this.loadAfterCut(2 * ms)
    })
  }

  /** True if the room plays this game now. Everybody inside, the person too, switches with the room's message. */
  async switchRoomGame(gameId: bigint): Promise<boolean> {
    if (this.room.state.info.peek()?.gameId === gameId) return true
    const { isSuccess, message } = await updateRoomMode(this.room.id, RoomPlayMode.game, gameId)
    if (this.isClosed) return false
    if (!isSuccess) showToast(message || tr('切换失败'))
    return isSuccess
  }

  /** Joins this game, now or once it has loaded. */
  joinAndReadyInGame(gameId: bigint) {
    this.gameToJoin = gameId
    this.joining = null
    if (this.status.peek() === 'shown') void this.joinLoadedGame()
  }

  /**
   * For who waits for somebody to play with: from now on a toast names everybody who enters while the room can't be seen,
   * and is still there when it can be read. Members that a list brings after a cut count as well.
   */
  announceGuests(isHidden: () => boolean) {
    const { state } = this.room
    let known = state.members.peek()
    let unnamed: readonly RoomUser[] = []
    const nameGuests = () => {
      const guests = unnamed.filter(({ userId }) => state.members.peek().has(userId))
      unnamed = []
      if (this.isClosed || guests.length === 0) return null
      return `${guests.map(({ nickname }) => nickname).join('、')} ${tr('进入了房间')}`
    }
    const onMembers = (now: ReadonlyMap<number, RoomUser>) => {
      const guests = [...now.values()].filter(({ userId }) => !known.has(userId))
      known = now
      if (guests.length === 0 || !state.areMembersLoaded || !isHidden()) return
      unnamed = [...unnamed, ...guests]
      tellOnceSeen(nameGuests)
    }
    this.own(onChange(state.members, onMembers))
  }

  /** Aborted once a game begins, or the room ends: whoever waited for an opponent waits no more. */
  untilBegun(): AbortSignal {
    const waiting = new AbortController()
    this.own(() => waiting.abort())
    this.own(whenTrue(this.isPlaying, () => waiting.abort()))
    return waiting.signal
  }

  reload = () => void this.load(this.wanted.peek())

  noteClicked() {
    LocalStore.put('has_clicked_game', true)
    this.hasClickedGame.value = true
  }

  private async load(gameId: bigint | null) {
    this.close()
    if (gameId === null) return
    const isWanted = this.latest('game')
    logDebug(`loadGame gameId: ${gameId}`, TAG)
    this.status.value = 'loading'
    this.loadingSince = performance.now()
    this.stopExpecting = expectAnswer()
    const { userId } = find('UserStore')
    const code = fetchGameCode(userId).then(({ data }) => data?.code ?? '')
    this.game.value = this.platform.open(
      {
        gameId: String(gameId || ANY_GAME),
        roomId: String(this.room.id),
        userId: String(userId),
        code,
        viewSize: { view_game_rect: freeArea() },
      },
      {
        onEvent: (method, about) => isWanted() && this.onGameEvent(method, about),
        onGone: () => isWanted() && this.fail('Failed to load the game'),
      },
    )
    if (!(await code) && isWanted()) this.fail('Failed to get sud code')
  }

  private close() {
    this.latest('game')
    this.stopExpecting()
    this.game.peek()?.close()
    this.game.value = null
    this.isPlaying.value = false
  }

  private fail(why: string) {
    logDebug(why, TAG)
    this.close()
    this.status.value = 'failed'
  }

  private onGameEvent(method: string, about: Readonly<Record<string, unknown>>) {
    logDebug(`${method} ${JSON.stringify(about)}`, TAG)
    if (method === 'onGameStateChange') this.isPlaying.value = about.state === 'playing'
    if (method === 'onExpireCode') return this.reload()
    if (method !== 'onGameStarted') return
    this.status.value = 'shown'
    this.stopExpecting()
    void this.joinLoadedGame()
  }

  private async joinLoadedGame() {
    const [gameId, game] = [this.gameToJoin, this.game.peek()]
    if (gameId === null || gameId !== this.wanted.peek() || !game || game === this.joining) return
    this.joining = game
    const place = { isIn: true, seatIndex: -1, teamId: 1 }
    if ((await game.notifyStateChange('app_common_self_in', place)) === 0)
      await game.notifyStateChange('app_common_self_ready', { isReady: true })
    if (this.joining === game) this.gameToJoin = null
  }
}

const freeArea = () => ({
  left: 0,
  top: ScreenMetrics.topInset + ABOVE,
  right: 0,
  bottom: Math.max(ScreenMetrics.bottomInset, 10) + BELOW,
})
