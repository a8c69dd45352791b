/*
 * Drives one shared stack of layers through the navigation functions and compares the names left
 * on it, lowest first, with what should be there. Pages opened with `open` pass through the
 * installed route table, with its guards and its search for a page that shows the same; sheets and
 * dialogs bring their own route and skip that table. The stack belongs to a module and outlives
 * each test, so it is cleared down to a new `/main` before the next.
 */
import { beforeEach, expect, test } from 'vitest'
import { routeHistory } from '../../testing/routeHistory'
import { Controller } from './Controller'
import { addRouteListener, type Layer, layers, noteBegun } from './layers'
import {
  backToRoute,
  clearStackTo,
  closeRoute,
  goBack,
  installRoutes,
  leaveTop,
  navigateTo,
  openLayer,
  replaceWith,
} from './navigation'
import { reactive } from './reactive'
import { atHand, plainScreen } from './Slot'

const page = { load: atHand(plainScreen<Layer>(() => null as never)) }
const names = ['/main', '/room', '/setting', '/personal', '/chatDetails', '/login']
const open = (name: string, opening?: object) => navigateTo(name as never, opening)
const sheet = (name: string) => openLayer(name, undefined, { ...page, look: 'sheet' })
const top = () => layers.value.at(-1)!

// `clearStackTo` names all open layers as gone, and `Layer.put` ends them without asking whether
// they are in use, so text begun in one test cannot keep a page open into the next. The table has
// to be installed first, or `/main` would not be found.
beforeEach(() => {
  installRoutes({
    ...Object.fromEntries(names.map((name) => [name, page])),
    '/chatDetails': { ...page, shownId: ({ parameters }) => parameters.id! },
    '/locked': { ...page, guard: () => '/login' },
  })
  void clearStackTo('/main' as never)
})

test('a page on top is not opened again, unless told to', () => {
  open('/setting')
  expect(open('/setting')).toBeUndefined()
  open('/setting', { preventDuplicates: false })
  expect(routeHistory()).toEqual(['/main', '/setting', '/setting'])
  open('/personal', { arguments: { url: '/levels' } })
  expect(open('/personal', { arguments: { url: '/levels' } })).toBeUndefined()
  open('/personal', { arguments: { url: '/terms' } })
  expect(routeHistory().slice(3)).toEqual(['/personal', '/personal'])
})

test('going back closes what stands above, by whole names, and never the last page', () => {
  open('/room', { parameters: { id: '5' } })
  // The sheet's name begins with `/room`, too. Matching by prefix would find the sheet last and
  // close it alone; by whole path the page is found, and takes the sheet along.
  void sheet('/room_users_sheet')
  expect(routeHistory()).toEqual(['/main', '/room?id=5', '/room_users_sheet'])
  closeRoute('/room')
  expect(routeHistory()).toEqual(['/main'])
  open('/personal')
  open('/chatDetails')
  open('/setting')
  backToRoute('/personal')
  expect(routeHistory()).toEqual(['/main', '/personal'])
  // No layer has this path, so the search stops at the main page, and `/personal` above it closes.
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
  open('/setting')
  personal.close('first')
  personal.close('second')
  expect(routeHistory()).toEqual(['/main', '/setting'])
  expect(await answer).toBe('first')
})

test('a page that is open for the same comes forward with its sheets, and hears what is asked of it', () => {
  const chatWith = (id: string, more = {}) => open('/chatDetails', { parameters: { id, ...more } })
  chatWith('5')
  const asked: object[] = []
  top().onAskedAgain = (parameters) => asked.push(parameters)
  void sheet('/gift_sheet')
  open('/personal')
  chatWith('6')
  expect(routeHistory()).toEqual(['/main', '/chatDetails?id=5', '/gift_sheet', '/personal', '/chatDetails?id=6'])
  // The name differs by `operation`, yet `shownId` gives 5 for both, so the older page is raised
  // with its sheet. It keeps its name `/chatDetails?id=5`; the new parameters reach it only
  // through `onAskedAgain`.
  chatWith('5', { operation: '2' })
  const below = ['/main', '/personal', '/chatDetails?id=6', '/chatDetails?id=5']
  expect(routeHistory()).toEqual([...below, '/gift_sheet'])
  expect(asked).toEqual([{ id: '5', operation: '2' }])
  // The page is in front already: `keepsSheets` leaves its sheet alone, while the call without it
  // further down closes the sheet through `uncoverPage`.
  open('/chatDetails', { parameters: { id: '5' }, keepsSheets: true })
  expect(routeHistory()).toEqual([...below, '/gift_sheet'])
  chatWith('5') // a tap in the sheet
  expect(routeHistory()).toEqual(below)
})

test('a page takes along the sheets and dialogs over it, and no page', async () => {
  open('/personal')
  const personal = top()
  const answer = sheet('/gift_sheet')
  void sheet('/question')
  open('/setting')
  void sheet('/other_question')
  personal.close()
  expect(routeHistory()).toEqual(['/main', '/setting', '/other_question'])
  expect(await answer).toBeUndefined()
  replaceWith('/room' as never, {}, layers.value[1])
  expect(routeHistory()).toEqual(['/main', '/room'])
  const room = top()
  open('/personal')
  // The new page takes the place and the height of `/room`, so `/personal` stays on top.
  replaceWith('/chatDetails' as never, {}, room)
  expect(routeHistory()).toEqual(['/main', '/chatDetails', '/personal'])
})

test('what lies over a sheet that goes stays, and goes with the page', () => {
  open('/personal')
  for (const name of ['/shop', '/ways_to_pay', '/prizes']) void sheet(name)
  const [, personal, shop, ways] = layers.value
  ways!.close()
  shop!.close()
  expect(routeHistory()).toEqual(['/main', '/personal', '/prizes'])
  personal!.close()
  expect(routeHistory()).toEqual(['/main'])

  void sheet('/shop')
  const replaced = top()
  void sheet('/prizes')
  // A page put in the place of a sheet gets what lay over that sheet: `/prizes` now belongs to
  // `/setting` and closes with it.
  replaceWith('/setting' as never, {}, replaced)
  expect(routeHistory()).toEqual(['/main', '/setting', '/prizes'])
  layers.value[1]!.close()
  expect(routeHistory()).toEqual(['/main'])
})

test('whatever closes many pages spares those on which somebody has written, with their sheets', () => {
  const text = reactive('')
  for (const name of ['/room', '/personal', '/setting']) open(name)
  // Marks the layer that is on top at this moment, `/setting`, so it has to come before the sheet
  // opens.
  noteBegun(text)
  void sheet('/picture_source')
  open('/chatDetails')
  text.value = '还没写完'
  closeRoute('/room')
  expect(routeHistory()).toEqual(['/main', '/setting', '/picture_source'])
  text.value = ''
  backToRoute('/main')
  expect(routeHistory()).toEqual(['/main'])
})

test('who cuts a picture for a page keeps both, and nothing else is kept for what lies over a page', () => {
  for (const name of ['/room', '/personal', '/setting']) open(name)
  void openLayer('/cropper', undefined, { ...page, isForPageBelow: true })
  // The cropper holds the value, and `isForPageBelow` passes its use on to `/setting` but no
  // further: `/personal` closes.
  noteBegun(reactive('a picture'))
  closeRoute('/room')
  expect(routeHistory()).toEqual(['/main', '/setting', '/cropper'])
})

test('a sheet that has nothing to do with its page outlives it; any closes with what it asks about', async () => {
  const life = new AbortController()
  const question = () => openLayer('/question', undefined, { ...page, look: 'dialog', until: life.signal })
  open('/personal')
  const personal = top()
  void sheet('/options')
  void openLayer('/letter', undefined, { ...page, look: 'dialog', outlivesPage: true })
  const answer = question()
  // Only `/options` goes along: from the first layer marked `outlivesPage` upward all stay, the
  // unmarked `/question` included.
  personal.close()
  expect(routeHistory()).toEqual(['/main', '/letter', '/question'])
  life.abort()
  // The abort has closed the first question; the second call finds the signal aborted and settles
  // without opening a layer.
  expect([await answer, await question(), routeHistory()]).toEqual([undefined, undefined, ['/main', '/letter']])
})

test('"back" closes an open panel before the page; the arrow leaves the page', () => {
  for (const [leave, left] of [
    [goBack, ['/main', '/personal']],
    [leaveTop, ['/main']],
  ] as const) {
    open('/personal')
    // This panel does nothing when closed, so `goBack` ends with that call and the page stays,
    // while `leaveTop` never looks at it.
    top().closePanel = () => {}
    leave()
    expect(routeHistory()).toEqual(left)
    void clearStackTo('/main' as never)
  }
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
  // `Layer.put` announces the new page before those it ended, so `remove /main` comes last.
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
  // Reads `isOffline` anew at each call, so a retry in the same slot can succeed.
  const load = () => (isOffline ? Promise.reject(new Error('offline')) : page.load())
  void openLayer('/far', undefined, { load })
  const { slot } = top()
  await expect.poll(() => slot.content.value.at).toBe('failed')
  isOffline = false
  const failed = slot.content.value
  if (failed.at === 'failed') failed.retry()
  await expect.poll(() => slot.content.value.at).toBe('ready')
})
