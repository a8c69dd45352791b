/** What a suggested text is for. */
export const RandomTextScene = { nickname: 1, roomTitle: 2, balloon: 3, relation: 4 } as const
export type RandomTextScene = (typeof RandomTextScene)[keyof typeof RandomTextScene]
