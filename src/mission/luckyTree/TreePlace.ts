/** The room that the tree stands in. */
export interface TreePlace {
  readonly roomId: number
  /** The person has left it. */
  readonly isClosed: boolean
  /** Opens the panel of gifts at the backpack. Resolves once it has closed. */
  openBackpack(): Promise<void>
}
