/** A small tag beside a name. `class` gives its colours. */
const RoleTag = ({ class: look, children }: { class: string; children: string }) => (
  <span class={`shrink-0 rounded-4 px-4 text-10 leading-14 ${look}`}>{children}</span>
)

export const AuthorTag = ({ children }: { children: string }) => (
  <RoleTag class="bg-accent/15 text-accent">{children}</RoleTag>
)
export const FriendTag = ({ children }: { children: string }) => (
  <RoleTag class="bg-[#8ffca4]/10 text-[#8ffca4]">{children}</RoleTag>
)
