import type { ComponentChildren } from 'preact'
import { useLayoutEffect } from 'preact/hooks'
import type { Controller } from '../core/Controller'
import { layers } from '../core/layers'
import { reactive } from '../core/reactive'
import { onAbort } from '../platform/onAbort'
import { ArcProgress } from './ArcProgress'
import { Spinner } from './Spinner'

const overlay = reactive<{ isBlocking: boolean } | null>(null)
const progress = reactive<number | null>(null)

/**
 * Runs a task behind an overlay that takes every touch, and returns its result. The overlay goes as well when `page`
 * closes, or without one whatever was in front: who goes back does not wait for a slow answer.
 */
export function showLoading<T>(task: () => Promise<T>, page?: Controller | null): Promise<T> {
  overlay.value = { isBlocking: true }
  return runUntilLeft(task, page, removeLoadingOverlay)
}

/** The same with a progress ring, which the task moves from 0 to 1. */
export function showProgressLoading<T>(
  task: (onProgress: (part: number) => void) => Promise<T>,
  page?: Controller | null,
): Promise<T> {
  removeLoadingOverlay()
  let isOver = false
  const onProgress = (part: number) => {
    if (!isOver) progress.value = Math.min(1, Math.max(0, part))
  }
  progress.value = 0
  return runUntilLeft(
    () => task(onProgress),
    page,
    () => {
      isOver = true
      progress.value = null
    },
  )
}

async function runUntilLeft<T>(task: () => Promise<T>, page: Controller | null | undefined, hide: () => void) {
  let isShown = true
  // Once: an overlay that shows later belongs to another task.
  const end = () => {
    if (isShown) hide()
    isShown = false
  }
  const unlink = onAbort((page ?? layers.peek().at(-1))?.signal, end)
  try {
    return await task()
  } finally {
    unlink()
    end()
  }
}

export const AppLoading = {
  /** Only shows the overlay: who opens it removes it. Unless it blocks, a tap removes it too. */
  showLoading({ blockAction = true } = {}) {
    overlay.value = { isBlocking: blockAction }
  },
}

export function removeLoadingOverlay() {
  overlay.value = null
}

export function LoadingView() {
  const shown = overlay.value
  return (
    <>
      {shown && (
        <Barrier onTap={shown.isBlocking ? undefined : removeLoadingOverlay}>
          <Spinner size={40} isLate />
        </Barrier>
      )}
      {progress.value !== null && (
        <Barrier>
          <ArcProgress value={progress.value} size={60} stroke={10} color="#fff" trackColor="#0000001a" glideMs={200} />
        </Barrier>
      )}
    </>
  )
}

function Barrier({ onTap, children }: { onTap?: () => void; children: ComponentChildren }) {
  useLayoutEffect(holdKeys, [])
  return (
    <div
      class="absolute inset-0 grid place-items-center bg-black/12"
      data-name="loading"
      aria-live="polite"
      onClick={onTap}
    >
      {children}
    </div>
  )
}

/** The focus stays where it is, or the phone would close its keyboard; but Enter must not send the same thing again. */
function holdKeys() {
  const hold = (event: KeyboardEvent) => {
    if (event.key !== 'Enter' && event.key !== ' ') return
    event.preventDefault()
    event.stopPropagation()
  }
  addEventListener('keydown', hold, true)
  return () => removeEventListener('keydown', hold, true)
}
