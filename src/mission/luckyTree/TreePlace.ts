/** The room that the tree stands in. */
export interface TreePlace {
  readonly roomId: number
  /** The person has left it. */
  readonly isClosed: boolean
  /** Opens what can be given there, at the backpack. Settles once that is closed again. */
  openBackpack(): Promise<void>
}
