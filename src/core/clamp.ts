/** The value, or the nearest of the two limits. */
export const clamp = (value: number, min: number, max: number) => Math.max(min, Math.min(value, max))
