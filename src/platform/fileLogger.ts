/** Writes lines to enciphered daily files. Levels run from 0, debug, to 3, error. */
export interface FileLogger {
  write(level: number, tag: string, line: string): void
}
