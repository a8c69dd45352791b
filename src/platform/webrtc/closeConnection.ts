/**
 * Closes a connection and removes its handlers. One that is closed while it still connects is never freed by the
 * browser, nor is anything that its handlers refer to.
 */
export function closeConnection(connection: RTCPeerConnection) {
  connection.onicecandidate = connection.ontrack = connection.onconnectionstatechange = null
  connection.close()
}
