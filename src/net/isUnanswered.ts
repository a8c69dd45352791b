import type { ApiResponse } from './ApiResponse'
import { isGatewayError } from './isFromServer'

/** Whether the server itself has said nothing: the same may work a moment later. */
export const isUnanswered = ({ status, code }: ApiResponse<unknown>) =>
  status === 'networkError' || status === 'timeout' || (status === 'error' && isGatewayError(code ?? 0))
