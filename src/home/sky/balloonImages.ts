/**
 * `at` counts from 0 and the pictures from 1: `balloon1.png` to `balloon16.png`.
 */
export const balloonImages: readonly string[] = Array.from(
  { length: 16 },
  (_, at) => `assets/images/home/balloon${at + 1}.png`,
)
