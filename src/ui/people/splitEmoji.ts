const EMOJI =
  /((?:\p{Emoji_Presentation}|.\ufe0f\u20e3?|.\p{Emoji_Modifier}|\u200d\p{Extended_Pictographic}\ufe0f?|[\u{e0020}-\u{e007f}])+)/u

/** Cuts a text at its emoji: every second part, from the second one, is nothing but emoji. */
export const splitEmoji = (text: string): readonly string[] => text.split(EMOJI)
