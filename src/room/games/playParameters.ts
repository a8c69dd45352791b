import { writeJson } from '../../models/json'

/** Parameters for `enterRoom` that start this game in the room. `awaitsGuest`: somebody was invited to play along. */
export const playParameters = (gameId: bigint, { awaitsGuest = false } = {}) => ({
  operation: awaitsGuest ? '4' : '3',
  operationData: writeJson({ gameId }),
})

/** Whether a link starts a game in its room: its owner takes a seat for it, and is heard. */
export const startsGame = (operation?: string) => operation === '3' || operation === '4'
