/** Notices who does something more often than anybody could by hand. */
export class RateLimit {
  private times = new Map<number | string, number[]>()

  constructor(
    private most: number,
    private withinMs: number,
  ) {}

  /** False: they have done it too often in the last seconds. That try does not count. */
  admits(who: number | string): boolean {
    const recent = (this.times.get(who) ?? []).filter((at) => Date.now() - at < this.withinMs)
    const isAdmitted = recent.length < this.most
    if (isAdmitted) recent.push(Date.now())
    this.times.set(who, recent)
    return isAdmitted
  }
}
