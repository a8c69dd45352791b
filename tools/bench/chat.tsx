// A chat in the whole app, and what can happen in it.

import { layers } from '../../src/core/layers'
import { navigateTo } from '../../src/core/navigation'
import { find } from '../../src/core/services'
import type { ChatPageController } from '../../src/im/chat/ChatPageController'
import { ImMessage } from '../../src/models/im'

const nextFrame = () => new Promise<number>(requestAnimationFrame)
const chat = async () => (await layers.peek().at(-1)!.slot.ready) as unknown as ChatPageController
const area = () => [...document.querySelectorAll<HTMLElement>('.growing-list')].at(-1)

async function until(isSo: () => boolean) {
  while (!isSo()) await nextFrame()
}

/** Connects the person, as after any sign-in. */
export async function connect() {
  const user = find('UserStore')
  user.session!.keep(find('ImManager').login(user.userId, user.accessToken!))
  await until(() => find('ImManager').isConnected.peek())
}

/** Whether a bubble with these words is whole on the screen. */
function isSeen(text: string) {
  const words = [...(area()?.querySelectorAll('p') ?? [])].findLast((one) => one.textContent === text)
  return !!words && words.getBoundingClientRect().bottom <= area()!.getBoundingClientRect().bottom
}

/** Milliseconds until the newest message can be seen. */
export async function openChat(peer: number, newest: string) {
  await nextFrame()
  const from = performance.now()
  void navigateTo('/chatDetails', { arguments: peer })
  await until(() => isSeen(newest))
  return performance.now() - from
}

export const closeChat = () => layers.peek().at(-1)!.close()

/** Reads all that was ever written. */
export async function loadAll() {
  const { older, messages } = await chat()
  while (older.end.peek().at !== 'over') {
    await older.loadMore()
    if (older.end.peek().at === 'loading') await nextFrame()
  }
  return messages.peek().length
}

let said = 0

/** Milliseconds until a text that comes in can be seen. */
export async function receive() {
  const { peer, messages } = await chat()
  const { userId: receiver } = find('UserStore')
  const data = `新消息${++said}`
  const place = messages.peek().at(-1)!.number + 1
  const message = ImMessage.of({
    ...{ id: data, sender: peer, receiver, data, time: Date.now(), number: place, revision: place },
  })
  await nextFrame()
  const from = performance.now()
  find('ImMessageHub').dispatchMessage(message)
  await until(() => isSeen(data))
  return performance.now() - from
}

const now = () => performance.timeOrigin + performance.now()

/** When this window shows a text. */
export async function whenSeen(text: string) {
  await until(() => isSeen(text))
  return now()
}

/** Writes as a person does. The answer is when they tapped on "send". */
export async function say(text: string) {
  const { bar } = await chat()
  bar.text.value = text
  dispatchEvent(new InputEvent('input', { inputType: 'insertText' })) // or the next tap would count as a second one
  await nextFrame()
  const from = now()
  document.querySelector<HTMLElement>('[aria-label="发送"]')!.click()
  return from
}

let socket: WebSocket
let heard = ''

/** The same without an app: a socket, and words on the screen. */
export async function openSocket(address: string) {
  socket = new WebSocket(address)
  const words = document.body.appendChild(document.createElement('p'))
  socket.onmessage = ({ data }) => {
    words.textContent = data
    requestAnimationFrame(() => (heard = data))
  }
  await new Promise((open) => (socket.onopen = open))
}
export const sayPlainly = (text: string) => {
  const from = now()
  socket.send(text)
  return from
}
export async function whenHeard(text: string) {
  await until(() => heard === text)
  return now()
}

export const showChat = (peer: number) => void navigateTo('/chatDetails', { arguments: peer })

/** Pixels a second: a thumb that reads. */
const PACE = 1500

/** Moves the chat up for a while, and counts how often a row moved otherwise. */
export async function countJumps(ms: number) {
  const top = () => area()!.getBoundingClientRect().top
  let jumps = 0
  const begin = await nextFrame()
  for (let now = begin; now - begin < ms; ) {
    const rows = [...area()!.querySelectorAll<HTMLElement>('.list-row')]
    const row = rows.find((one) => one.getBoundingClientRect().top > top() + 100)
    const before = row?.getBoundingClientRect().top ?? 0
    const from = area()!.scrollTop
    area()!.scrollTop -= (PACE * 16) / 1000
    const scrolled = from - area()!.scrollTop
    now = await nextFrame()
    // A list that makes up for what came in above may take back this script's own step, and no more than that.
    const moved = (row?.getBoundingClientRect().top ?? 0) - before
    if (row?.isConnected && (moved < -2 || moved > scrolled + 2)) jumps++
  }
  return jumps
}
