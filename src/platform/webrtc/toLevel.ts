/** How loud a sound is, from 0 to 100, as ears count: a whisper into the microphone has about 10. */
export const toLevel = (amplitude: number) => Math.max(0, Math.round(100 + 40 * Math.log10(amplitude)))
