import { writeJson } from '../../models/json'

/** What `enterRoom` is told by who comes to play. `waits`: for somebody whom they have asked to come. */
export const toPlay = (gameId: bigint, { waits = false } = {}) => ({
  operation: waits ? '4' : '3',
  operationData: writeJson({ gameId }),
})
