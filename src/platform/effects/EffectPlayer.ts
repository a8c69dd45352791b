/** Plays gift effects: videos with transparent parts, over the page. */
export interface EffectPlayer {
  /** Settles when the film has ended or was stopped; fails when it cannot be shown. */
  play(film: Blob): Promise<void>
  stop(): void
  dispose(): void
}
