import type { GameEvents, GamePlatform, GameToOpen, OpenGame } from '../src/platform/games'

/** Games that nobody sees: what happens to them is noted down, and a test says what they do. */
export class TestGames implements GamePlatform {
  readonly log: string[] = []
  events: GameEvents | null = null

  open({ gameId }: GameToOpen, events: GameEvents): OpenGame {
    this.events = events
    this.log.push(`open ${gameId}`)
    return {
      element: null as never,
      notifyStateChange: async (state) => {
        this.log.push(state)
        return 0
      },
      close: () => void this.log.push(`close ${gameId}`),
    }
  }
}
