import type { GameEvents, GamePlatform, GameToOpen, OpenGame } from '../src/platform/games'

/** A game platform without pages: it logs what the app does with games, and a test calls their `events`. */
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
