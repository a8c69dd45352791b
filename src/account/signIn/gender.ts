/**
 * Fixes the numbers for gender and derives their union, 0 | 1 | 2, as a type.
 */
export const Gender = { none: 0, male: 1, female: 2 } as const
export type GenderValue = (typeof Gender)[keyof typeof Gender]
