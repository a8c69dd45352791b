import { readFileSync } from 'node:fs'
import type { TestSequencer, TestSpecification } from 'vitest/node'

const LASTING = /\/testing\/|fake-indexeddb/

/**
 * Files without a cloud and a database come first: what still waits for one of these at its end would run into their
 * clocks, since all files share a few processes. Of the others, those that kill clouds take longest.
 */
export class TestOrder implements TestSequencer {
  shard = (files: TestSpecification[]) => files

  sort(files: TestSpecification[]) {
    const ranked = files.map((file) => {
      const text = readFileSync(file.moduleId, 'utf8')
      const rank = !LASTING.test(text) ? 0 : text.includes('startMortalCloud') ? 1 : 2
      return { file, rank, length: text.length }
    })
    return ranked.sort((one, other) => one.rank - other.rank || other.length - one.length).map(({ file }) => file)
  }
}
