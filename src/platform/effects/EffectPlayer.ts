/** Where effects are seen: films with see-through parts, over whatever lies below. */
export interface EffectPlayer {
  /** Settles when the film has ended or was stopped; fails when it cannot be shown. */
  play(film: Blob): Promise<void>
  stop(): void
  dispose(): void
}
