export const VOICE_SECONDS = 12
