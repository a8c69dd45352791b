/*
 * Keeps a copy of the greeting in the documents folder, named after the user's id and the last
 * part of the address, and goes to the web only if that copy is missing.
 */
import { logError } from '../../core/log'
import { find } from '../../core/services'
import { directories } from '../../platform/files'
import { showLoading } from '../../ui/loading'

const TIMEOUT_MS = 60_000

/** Downloads the person's own spoken greeting, once, and returns the path of its file. Null: that failed. */
export async function downloadGreeting(address: string): Promise<string | null> {
  const files = find('Files')
  const path = `${directories.documents}/newcomer_audio/${find('UserStore').userId}_${address.split('/').at(-1)}`
  if (await files.read(path)) return path
  try {
    await showLoading(async () => {
      const answer = await fetch(address, { signal: AbortSignal.timeout(TIMEOUT_MS) })
      if (!answer.ok) throw new Error(`HTTP ${answer.status}`)
      // The whole body has to arrive before anything is written, so a download that breaks off
      // leaves no file for `read` to find.
      await files.write(path, await answer.blob())
    })
    return path
  } catch (error) {
    logError(`Error downloading audio: ${address} - ${error}`, 'im')
    return null
  }
}
