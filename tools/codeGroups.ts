import type { Rolldown } from 'vite'

/**
 * Which code the build puts into one file. By itself the bundler makes a file of each small piece that two pages share,
 * and a page asks for fifty. Code that belongs to one page alone stays with it.
 */
export const codeGroups: Rolldown.CodeSplittingGroup[] = [
  { name: 'first', tags: ['$initial'], priority: 4 },
  { name: 'main', test: /src.(app.MainPage|home.HomePage)\.tsx/, priority: 3 },
  // Needed at each start of somebody who is signed in, but not by the login page.
  { name: 'connection', test: /src.platform.messages.SocketConnection/, priority: 2 },
  // At the very first start nobody has to wait for code of other pages.
  { name: 'login', test: /src.account.signIn.LoginPage/, priority: 2 },
  { name: 'common', minShareCount: 3, priority: 1 },
]
