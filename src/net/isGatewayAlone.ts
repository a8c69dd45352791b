/** Whether a gateway speaks because the server behind it does not. */
export const isGatewayAlone = (status: number) => status >= 502 && status <= 504
