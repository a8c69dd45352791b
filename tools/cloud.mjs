// Runs a command in the running cloud: npm run cloud -- ban 13800000001
import { readFileSync } from 'node:fs'
import { cloudFolder } from './setup.mjs'

const port = process.env.PORT ?? 8080
try {
  const key = readFileSync(`${cloudFolder}/command.key`, 'utf8')
  const answer = await fetch(`http://localhost:${port}/command`, {
    method: 'POST',
    headers: { Authorization: key, 'Content-Type': 'application/json' },
    body: JSON.stringify(process.argv.slice(2)),
  })
  console.log(await answer.text())
  process.exitCode = answer.ok ? 0 : 1
} catch {
  console.error(`Nothing runs on port ${port}. Start it first: npm start`)
  process.exitCode = 1
}
