/*
 * Checks which addresses a payment tab may be sent to.
 */
import { expect, test } from 'vitest'
import { leadsElsewhere } from './openPaymentTab'

// `new URL` strips the leading space and the newline, so that case still reads as `javascript:`;
// the last two throw without a base.
test.each([
  ['https://pay.example/order/5', true],
  ['alipays://platformapi/startapp?order=5', true],
  [' java\nscript:alert(1)', false],
  ['data:text/html,<script>', false],
  ['blob:https://pay.example/5', false],
  ['file:///etc/hosts', false],
  ['/order/5', false],
  ['', false],
])('a payment may open %j: %s', (url, isAllowed) => expect(leadsElsewhere(url)).toBe(isAllowed))
