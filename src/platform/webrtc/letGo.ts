/**
 * Closes a connection. One that is closed in the middle of an agreement is kept by the browser for good, with all that
 * it can still reach.
 */
export function letGo(connection: RTCPeerConnection) {
  connection.onicecandidate = connection.ontrack = connection.onconnectionstatechange = null
  connection.close()
}
