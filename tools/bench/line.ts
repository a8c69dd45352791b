// A chat between two windows, and the shortest road between them: what one writes the other shows, and nothing else.
import { io } from 'socket.io-client'

export { openChat } from './kit/openChat'

export function openBareRoad(address: string) {
  const road = io(address, { transports: ['websocket'] })
  const button = document.createElement('button')
  const shown = document.createElement('p')
  button.textContent = 'PLAIN'
  button.onclick = () => road.emit('say', button.value)
  road.on('said', (words: string) => {
    shown.textContent = words
  })
  const style = 'position: fixed; top: 0; z-index: 99; background: #fff; color: #000;'
  button.style.cssText = style
  shown.style.cssText = `${style} right: 0`
  document.body.append(button, shown)
  return new Promise<void>((opened) => road.on('connect', () => opened()))
}
