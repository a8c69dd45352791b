import { recoveryCount } from '../core/reachability'

/** Counts how often something was tried. What failed without a network may be tried anew once there is one. */
export class Tries {
  private used = 0
  private recoveries = recoveryCount.peek()

  constructor(private most: number) {}

  /** A view that reads it is drawn again once the network is back. */
  get areLeft(): boolean {
    const recoveries = recoveryCount.value
    if (recoveries !== this.recoveries) this.used = 0
    this.recoveries = recoveries
    return this.used < this.most
  }

  use() {
    this.used++
  }
}
