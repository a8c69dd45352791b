/** The intimacy at which each level begins. */
export const LEVEL_STARTS = [20, 100, 260, 520, 1000, 2000, 4000, 8000, 15_000, 30_000]

export const intimacyLevelOf = (intimacy: number) => LEVEL_STARTS.filter((start) => start <= intimacy).length
