import { writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { brotliCompress } from 'node:zlib'
import type { Plugin } from 'vite'

const pack = promisify(brotliCompress)

/** Packs code and styles once, as small as can be: done for each request, it would be larger and hold up the answer. */
export const packed = (): Plugin => ({
  name: 'packed',
  apply: 'build',
  async writeBundle({ dir }, bundle) {
    const files = Object.values(bundle).filter(({ fileName }) => /\.(js|css)$/.test(fileName))
    const contentOf = (file: (typeof files)[number]) => (file.type === 'chunk' ? file.code : file.source)
    await Promise.all(
      files.map(async (file) => writeFile(join(dir!, `${file.fileName}.br`), await pack(contentOf(file)))),
    )
  },
})
