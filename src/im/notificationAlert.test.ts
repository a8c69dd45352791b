/*
 * Drives the notification question with a fake clock, a mocked permission and empty storage, and
 * tells from the layer stack whether its dialog opened. `wasAsked` also closes the dialog, so that
 * an open sheet does not refuse the next question. Times and counts start from nothing in each
 * test, as they live in storage.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import * as registration from '../account/signIn/registration'
import type { LaunchDialogQueue } from '../app/LaunchDialogQueue'
import { setStorage } from '../core/LocalStore'
import { clearStackTo, goBack, installRoutes, isRouteOnStack } from '../core/navigation'
import { atHand, plainScreen } from '../core/Slot'
import { provide } from '../core/services'
import { MemoryBox } from '../platform/KeyValueBox'
import { type PermissionStatus, permissions } from '../platform/permissions'
import { showDialog } from '../ui/layers/open'
import {
  showNotificationAlertAfterInteraction as leave,
  noteInteraction,
  showNotificationAlertIfDue,
} from './notificationAlert'

let permission: PermissionStatus

beforeEach(() => {
  // Nine in the morning of 1 May, as months count from 0.
  vi.useFakeTimers({ now: new Date(2026, 4, 1, 9) })
  vi.spyOn(permissions, 'status').mockImplementation(async () => permission)
  permission = 'ask'
  vi.stubGlobal('Notification', {})
  setStorage(new MemoryBox())
  const plain = { load: atHand(plainScreen(() => null as never)) }
  installRoutes({ '/main': plain, '/login': plain, '/teenagerMode': plain })
  void clearStackTo('/main' as never)
})

/** Whether the dialog came; it is closed again. */
function wasAsked() {
  const isOpen = isRouteOnStack('center_notification_tips')
  if (isOpen) goBack()
  return isOpen
}

test('the message tab asks once a day, on two days of a lifetime', async () => {
  const asked: boolean[] = []
  // Hours since the step before: 9:00 and 14:00 on 1 May, then 14:00 on 2, 3 and 4 May. The second
  // is still the same day, the third a new one, and the last two meet the limit of two.
  for (const hours of [0, 5, 24, 24, 24]) {
    await vi.advanceTimersByTimeAsync(hours * 3_600_000)
    await showNotificationAlertIfDue('chatTab')
    asked.push(wasAsked())
  }
  expect(asked).toEqual([true, false, true, false, false])
  // The limit counts all scenes together, so it stops this one too, though the pause of an hour is
  // long over.
  await showNotificationAlertIfDue('userFollow')
  expect(wasAsked()).toBe(false)
})

test('a chat that is left asks a second later, and only who wrote something in it', async () => {
  await leave('privateChat')
  await vi.advanceTimersByTimeAsync(1000)
  expect(wasAsked()).toBe(false)
  noteInteraction()
  await leave('privateChat')
  await vi.advanceTimersByTimeAsync(999)
  expect(wasAsked()).toBe(false)
  await vi.advanceTimersByTimeAsync(1)
  expect(wasAsked()).toBe(true)
  // `wasAsked` has closed the dialog, so it is the pause of an hour that refuses here.
  await showNotificationAlertIfDue('chatTab') // shown below it
  expect(wasAsked()).toBe(false)
})

test('who signs out of a room, or meets the child lock there, is not asked on that page', async () => {
  for (const page of ['/login', '/teenagerMode']) {
    noteInteraction()
    // Leaving only starts the timer. The open page is checked when it fires, and by then it is
    // another one.
    await leave('roomInteraction')
    void clearStackTo(page as never)
    await vi.advanceTimersByTimeAsync(1000)
    expect(wasAsked()).toBe(false)
  }
})

test('a phone that has no notices for web pages is not asked for them', async () => {
  vi.stubGlobal('Notification', undefined)
  await showNotificationAlertIfDue('chatTab')
  expect(wasAsked()).toBe(false)
})

test('nobody is asked two things at once', async () => {
  const offer = showDialog('first_charge_dialog', () => null as never)
  await showNotificationAlertIfDue('userFollow')
  expect(isRouteOnStack('center_notification_tips')).toBe(false)
  goBack()
  await offer
  const greeted = provide('LaunchDialogQueue', { isRunning: true } as LaunchDialogQueue)
  await showNotificationAlertIfDue('chatTab')
  expect(wasAsked()).toBe(false)
  greeted()
  // A refused question stores neither time nor count, so the earlier calls do not hold this one
  // up.
  await showNotificationAlertIfDue('chatTab')
  expect(wasAsked()).toBe(true)
})

test('who allowed it, or has only just registered, is not asked', async () => {
  permission = 'granted'
  await showNotificationAlertIfDue('userFollow')
  expect(wasAsked()).toBe(false)
  permission = 'denied'
  // Of the scenes, only 'chatTab' looks at this flag.
  vi.spyOn(registration, 'registeredThisSession', 'get').mockReturnValue(true)
  await showNotificationAlertIfDue('chatTab')
  expect(wasAsked()).toBe(false)
})
