import { beforeEach, expect, test } from 'vitest'
import { Controller } from './Controller'
import { addRouteListener, type Layer, layers } from './layers'
import {
  backToRoute,
  clearStackTo,
  closeRoute,
  goBack,
  installRoutes,
  navigateTo,
  openLayer,
  routeHistory,
} from './navigation'
import { atHand, plainScreen } from './Slot'

const page = { load: atHand(plainScreen<Layer>(() => null as never)) }
const names = ['/main', '/room', '/setting', '/personal', '/chatDetails', '/login']
const open = (name: string, opening?: object) => navigateTo(name as never, opening)
const sheet = (name: string) => openLayer(name, undefined, { ...page, look: 'sheet' })
const top = () => layers.value.at(-1)!

beforeEach(() => {
  installRoutes({
    ...Object.fromEntries(names.map((name) => [name, page])),
    '/chatDetails': { ...page, opensOverOlder: true },
    '/locked': { ...page, guard: () => '/login' },
  })
  void clearStackTo('/main' as never)
})

test('a page on top is not opened again, unless told to', () => {
  open('/setting')
  expect(open('/setting')).toBeUndefined()
  open('/setting', { preventDuplicates: false })
  expect(routeHistory()).toEqual(['/main', '/setting', '/setting'])
})

test('going back closes what stands above, by whole names, and never the last page', () => {
  open('/room', { parameters: { id: '5' } })
  void sheet('/room_users_sheet')
  expect(routeHistory()).toEqual(['/main', '/room?id=5', '/room_users_sheet'])
  closeRoute('/room')
  expect(routeHistory()).toEqual(['/main'])
  open('/personal')
  open('/chatDetails')
  open('/setting')
  backToRoute('/personal')
  expect(routeHistory()).toEqual(['/main', '/personal'])
  backToRoute('/nowhere')
  expect(routeHistory()).toEqual(['/main'])
  expect(goBack()).toBe(false)
  top().close()
  closeRoute('/main')
  expect(routeHistory()).toEqual(['/main'])
})

test('a layer closes itself, once, wherever it stands, and hands over its result', async () => {
  const answer = open('/personal')
  const personal = top()
  void sheet('/gift_sheet')
  personal.close('first')
  personal.close('second')
  expect(routeHistory()).toEqual(['/main', '/gift_sheet'])
  expect(await answer).toBe('first')
})

test('a second chat opens right over the first', () => {
  open('/chatDetails', { parameters: { id: '5' } })
  open('/personal')
  void sheet('/gift_sheet')
  open('/chatDetails', { parameters: { id: '6' } })
  expect(routeHistory()).toEqual(['/main', '/chatDetails?id=5', '/chatDetails?id=6'])
})

test('a guard opens another page in its place; an unknown name opens nothing', () => {
  open('/locked')
  expect(routeHistory()).toEqual(['/main', '/login'])
  expect(open('/constructor')).toBeUndefined()
})

test('listeners hear every change, and one that fails does not stop the next', () => {
  const heard: string[] = []
  const ends = [
    addRouteListener(() => {
      throw new Error('broken')
    }),
    addRouteListener((action, name) => heard.push(`${action} ${name}`)),
  ]
  open('/setting')
  goBack()
  void clearStackTo('/login' as never)
  for (const end of ends) end()
  expect(heard).toEqual(['push /setting', 'pop /setting', 'push /login', 'remove /main'])
})

test('whatever was opened ends: no controller is left over', () => {
  const before = Controller.open
  for (let at = 0; at < 5; at++) {
    open('/personal')
    void sheet('/gift_sheet')
    backToRoute('/main')
  }
  expect(Controller.open).toBe(before)
})

test('code that does not come can be asked for again', async () => {
  let isOffline = true
  const load = () => (isOffline ? Promise.reject(new Error('offline')) : page.load())
  void openLayer('/far', undefined, { load })
  const { slot } = top()
  await expect.poll(() => slot.content.value.at).toBe('failed')
  isOffline = false
  const failed = slot.content.value
  if (failed.at === 'failed') failed.retry()
  await expect.poll(() => slot.content.value.at).toBe('ready')
})
