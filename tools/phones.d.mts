/**
 * Types `phones.mjs` for TypeScript, with MDN's data as `any`: nothing checks its entries.
 */
export const targets: string[]
export function readCompatibility(): any
export function missingIn(entry: unknown): string[]
