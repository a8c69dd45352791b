/** Somebody's name, on two lines at most. Those who are VIP have a golden one. */
export const Nickname = ({ name, isVip, class: look = '' }: { name?: string; isVip?: boolean; class?: string }) => (
  <span
    class={`line-clamp-2 max-w-full break-words ${isVip ? 'bg-linear-to-r from-[#ffc291] to-accent bg-clip-text text-transparent' : ''} ${look}`}
  >
    {name}
  </span>
)
