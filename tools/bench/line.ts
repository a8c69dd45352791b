// A chat between two windows, and to compare with it a bare socket: what one window sends, the other shows.
import { io } from 'socket.io-client'

export { openChat } from './kit/openChat'

export function openBareSocket(address: string) {
  const socket = io(address, { transports: ['websocket'] })
  const button = document.createElement('button')
  const shown = document.createElement('p')
  button.textContent = 'PLAIN'
  button.onclick = () => socket.emit('say', button.value)
  socket.on('said', (words: string) => {
    shown.textContent = words
  })
  const style = 'position: fixed; top: 0; z-index: 99; background: #fff; color: #000;'
  button.style.cssText = style
  shown.style.cssText = `${style} right: 0`
  document.body.append(button, shown)
  return new Promise<void>((opened) => socket.on('connect', () => opened()))
}
