/*
 * Plays the WeChat login in the browser: it fetches the accounts, shows them over the app, and
 * turns the pick into a response. `sendAuth` only tells whether the page opened; the outcome
 * reaches the listeners later, so they must be added before. An account, a refusal and "back" all
 * pass through one `pick`, which closes the page before the listeners hear the answer.
 */
import { listenBackButton } from './backButton'
import { showOutsidePage } from './showOutsidePage'

/**
 * Holds for each request alone; the time the person takes to pick is not limited.
 */
const LIMIT_MS = 10_000

/**
 * Beside 0, the browser's login gives -2 for a refusal or "back", and -1 when fetching the code
 * fails.
 */
export interface WeChatResponse {
  /** 0: agreed. */
  errCode?: number
  code?: string
}

/** Login through WeChat: it opens, the person agrees, and a code comes back. */
export interface WeChatLogin {
  registerApp(appId: string): Promise<void>
  /** Opens WeChat; false when that fails. The answer goes to the listeners. */
  sendAuth(asked: { scope: string; state: string }): Promise<boolean>
  addListener(hear: (response: WeChatResponse) => void): () => void
}

/** The texts of the page on which the person picks an account. */
interface PickPageWords {
  title: string
  hint: string
  refuse: string
}

interface WeChatAccount {
  id: string
  name: string
  face: string
}

/** Asks the local cloud, which plays WeChat: the person picks one of its accounts. */
export class BrowserWeChatLogin implements WeChatLogin {
  private listeners = new Set<(response: WeChatResponse) => void>()
  private isOpen = false

  constructor(
    private service: string,
    private words: PickPageWords,
  ) {}

  async registerApp() {}

  addListener(hear: (response: WeChatResponse) => void) {
    this.listeners.add(hear)
    return () => this.listeners.delete(hear)
  }

  async sendAuth() {
    if (this.isOpen) return true
    // Set before the first wait, so a second call while the accounts load or the page is open adds
    // no other page.
    this.isOpen = true
    try {
      const answer = await fetch(`${this.service}/people`, { signal: AbortSignal.timeout(LIMIT_MS) })
      const people: WeChatAccount[] = await answer.json()
      // `stopListening` and `hide` get their values further down, which works because nothing can
      // call `pick` before this step has run to its end. A refusal reaches the listeners before
      // `pick` returns, so the flag and the page are cleared first: a listener may call `sendAuth`
      // again at once.
      const pick = (account: WeChatAccount | null) => {
        this.isOpen = false
        stopListening()
        hide()
        void this.answer(account)
      }
      // "Back" leaves WeChat, and not the app under it.
      const stopListening = listenBackButton(() => {
        pick(null)
        // True tells `listenBackButton` that the press was used; false would leave the app.
        return true
      })
      const hide = showOutsidePage(<PickPage words={this.words} people={people} onPick={pick} />)
      return true
    } catch {
      this.isOpen = false
      return false
    }
  }

  private async answer(account: WeChatAccount | null) {
    // A failed or late request becomes an answer too, or the listeners would wait in vain.
    const response = account ? await this.fetchCode(account).catch(() => ({ errCode: -1 })) : { errCode: -2 }
    for (const hear of this.listeners) hear(response)
  }

  private async fetchCode(account: WeChatAccount): Promise<WeChatResponse> {
    const answer = await fetch(`${this.service}/code`, {
      method: 'POST',
      signal: AbortSignal.timeout(LIMIT_MS),
      headers: { 'Content-Type': 'application/json' },
      body: `{"id":"${account.id}"}`,
    })
    return { errCode: 0, code: (await answer.json()).code }
  }
}

interface PickPageProps {
  words: PickPageWords
  people: WeChatAccount[]
  /**
   * Null is a refusal.
   */
  onPick: (account: WeChatAccount | null) => void
}

const PickPage = ({ words, people, onPick }: PickPageProps) => (
  <div class="outside-page justify-end bg-black/60" role="dialog" aria-label={words.title}>
    <section class="rounded-t-20 bg-white p-24 pb-safe text-page">
      <h2 class="text-18 font-semibold">{words.title}</h2>
      <p class="mt-4 mb-12 text-14 text-muted">{words.hint}</p>
      {people.map((account) => (
        <button
          type="button"
          key={account.id}
          class="flex h-64 w-full items-center gap-12 text-16"
          onClick={() => onPick(account)}
        >
          <img src={account.face} alt="" width={44} height={44} class="rounded-8" />
          {account.name}
        </button>
      ))}
      <button type="button" class="mt-8 h-48 w-full text-16 text-muted" onClick={() => onPick(null)}>
        {words.refuse}
      </button>
    </section>
  </div>
)
