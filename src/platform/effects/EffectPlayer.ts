/** Plays gift effects: videos with transparent parts, over the page. */
export interface EffectPlayer {
  /** Settles when the video has ended or was stopped; fails when it cannot be shown. */
  play(file: Blob): Promise<void>
  stop(): void
  dispose(): void
}
