/*
 * Turns the words of a console command into a banner and sends it to everybody, or to one person
 * if `to=` names them. Words that begin with a known option are set apart; the others, joined by
 * spaces, become the banner's text.
 */
import { FlyBannerElementModel, FlyBannerModel } from '../src/models/flyBanner'
import { sayToAll } from './messages/say'
import { FIRST_PERSON_ID } from './people/people'
import { personBy } from './people/peopleCommands'
import type { CloudModule } from './server/http'

/** The command that lets a banner fly over every page. */
export const flyBanner: CloudModule = {
  commands: {
    banner: {
      usage: 'banner WORDS [link=LINK] [priority=N] [to=NUMBER]   flies over every page, of everybody or of one',
      run({ world }, words) {
        const isOption = (word: string) => /^(link|priority|to)=/.test(word)
        // The capturing group keeps all that follows the first `=` in one piece: `link=a?b=c`
        // gives `link` and `a?b=c`. A plain split at `=` would cut such a link short.
        const options = Object.fromEntries(words.filter(isOption).map((word) => word.split(/=(.*)/s)))
        const text = words.filter((word) => !isOption(word)).join(' ')
        const { link = '', priority, to } = options
        const banner = FlyBannerModel.of({
          avatars: world.people.values({ from: FIRST_PERSON_ID, limit: 2 }).map((person) => person.avatar),
          elements: [FlyBannerElementModel.of({ text, color: '#FFFFFF' })],
          link,
          sceneType: link ? 2 : 1,
          priority: Number(priority ?? 0),
        })
        return `${sayToAll(world, 'common_float_screen_message', banner, to ? personBy(world, to).id : undefined)} see it`
      },
    },
  },
}
