/*
 * Checks which unit `countdownText` picks around its borders, and that zero reads as seconds.
 */
import { expect, test } from 'vitest'
import { countdownText } from './countdownText'

test.each([
  [86_400, '1天后结束助力'],
  [86_399, '23小时后结束助力'],
  [3599, '59分钟后结束助力'],
  [60, '1分钟后结束助力'],
  [59, '59秒后结束助力'],
  [0, '0秒后结束助力'],
])('%d seconds read %s', (seconds, text) => expect(countdownText(seconds)).toBe(text))
