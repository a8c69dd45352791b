/** Whether a gateway answered because the server behind it does not. */
export const isGatewayError = (status: number) => status >= 502 && status <= 504
