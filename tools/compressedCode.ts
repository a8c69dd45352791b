import { writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { brotliCompress } from 'node:zlib'
import type { Plugin } from 'vite'

const compress = promisify(brotliCompress)

/** Compresses code and styles at build time, as small as can be. For each request that would take too long. */
export const compressedCode = (): Plugin => ({
  name: 'compressed-code',
  apply: 'build',
  async writeBundle({ dir }, bundle) {
    const files = Object.values(bundle).filter(({ fileName }) => /\.(js|css|wasm)$/.test(fileName))
    const contentOf = (file: (typeof files)[number]) => (file.type === 'chunk' ? file.code : file.source)
    await Promise.all(
      files.map(async (file) => writeFile(join(dir!, `${file.fileName}.br`), await compress(contentOf(file)))),
    )
  },
})
