import { writeJson } from '../../models/json'

/** Parameters for `enterRoom` that start this game in the room. `awaitsGuest`: somebody was invited to play along. */
export const playParameters = (gameId: bigint, { awaitsGuest = false } = {}) => ({
  operation: awaitsGuest ? '4' : '3',
  operationData: writeJson({ gameId }),
})
