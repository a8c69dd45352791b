import { find } from '../../core/services'
import type { ImMessage } from '../../models/im'
import { directories } from '../../platform/files'
import { passedSince } from '../../platform/serverClock'

/** Puts the photo or voice of a message where it stays until the message is sent or deleted, however long that takes. */
export async function keepUnsentFile(message: ImMessage): Promise<ImMessage> {
  const { image, sound } = message
  const path = (image ?? sound)?.url ?? ''
  const file = await find('Files').read(path)
  if (!file) return message
  const url = `${directory()}/${message.id}${/\.\w+$/.exec(path)?.[0] ?? ''}`
  void find('Files').write(url, file.content) // it can be read at once
  return message.with(image ? { image: image.with({ url }) } : { sound: sound!.with({ url }) })
}

const DAY_MS = 24 * 3600 * 1000

const directoryOf = (userId: number) => `${directories.unsent}/${userId}`
const directory = () => directoryOf(find('UserStore').userId)
const idOf = (path: string) => path.split('/').at(-1)!.split('.')[0]!

/** Deletes the files of messages that are not waiting to be sent any more. Call it when a login begins. */
export async function deleteSentFiles() {
  const files = find('Files')
  const paths = await files.list(directory())
  if (paths.length === 0) return
  const unsent = await find('ImConversationService').unsentAmong(paths.map(idOf))
  for (const path of paths) {
    // Newer ones may be shown in another tab, in place of what lies on the web.
    const isOld = passedSince((await files.read(path))?.modifiedAt ?? null) > DAY_MS
    if (isOld && !unsent.includes(idOf(path))) await files.delete(path)
  }
}

/**
 * Call at sign-out, with the ids of unsent messages: deletes the photos and voices that somebody has chosen or recorded.
 * What waits to be sent stays, from other accounts as well.
 */
export async function deleteOwnFiles(userId: number, unsent: readonly string[] | null) {
  const files = find('Files')
  const isLeft = (path: string) =>
    path.startsWith(`${directories.unsent}/`) &&
    (!unsent || !path.startsWith(`${directoryOf(userId)}/`) || unsent.includes(idOf(path)))
  for (const path of await files.list(directories.temporary)) if (!isLeft(path)) await files.delete(path)
}
