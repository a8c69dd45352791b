/** Fingers and keys, as WebDriver wants them told. */
export const pressing = (x: number, y: number, ms: number) => [
  {
    type: 'pointer',
    id: 'finger',
    parameters: { pointerType: 'mouse' },
    actions: [
      { type: 'pointerMove', x, y, duration: 0 },
      { type: 'pointerDown', button: 0 },
      { type: 'pause', duration: ms },
      { type: 'pointerUp', button: 0 },
    ],
  },
]

/**
 * Spreading splits the text by code points, so an emoji made of a surrogate pair stays one key:
 * 'a😀' becomes four actions, down and up for each.
 */
export const typing = (text: string) => [
  {
    type: 'key',
    id: 'keys',
    actions: [...text].flatMap((value) => ['keyDown', 'keyUp'].map((type) => ({ type, value }))),
  },
]
