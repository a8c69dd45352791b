/*
 * Keeps the gift drawings as SVG markup, put together once when the module loads, and serves them
 * by name. The keys of drawings tie it together: giftIcon writes a key into a picture's address,
 * and paintGift turns a key into the finished picture. Within a drawing, later shapes cover
 * earlier ones, so the order of the pieces matters. Gradient names such as a and b repeat between
 * gifts, which works because each gift becomes an SVG of its own. Strokes of no length, like h0 on
 * the cake, show as dots only through their round caps.
 */
import { gradient, svg, times } from './svg'

/**
 * The gold shared by the ring, the crown and the chest. It holds the definition of the gradient,
 * not just a colour, so a drawing must include this text once before its shapes can use
 * url(#gold); without it the reference points at nothing and those shapes lose their fill. It has
 * a name of its own because the ring and the chest also define a gradient a. It must stay above
 * drawings, whose texts are built at load and would otherwise read it before it is set.
 */
const gold = gradient('gold', ['#fff0a6', '#ffc83d', '#e08a17'])
/**
 * A patch of reflected light: white at 45%, so the colour below shows through. Put the call after
 * the shapes it should brighten, as anything drawn later covers it. One path may hold several
 * patches, as the guitar's does. The coordinates are those of the surrounding group: the castle's
 * patch is inside translate(5 12) scale(.91), so its starting point 48, 38 lands at about 48.7,
 * 46.6 on the sheet. Moved out of that group, it would no longer fit the tower.
 */
const shine = (path: string) => `<path fill="#fff" opacity=".45" d="${path}"/>`

// Each on a sheet of 120 by 120, lit from the upper left.
const drawings = {
  lollipop: `${gradient('a', ['#ff9ccb', '#ff4f92'])}<path stroke="#f4ead9" stroke-width="7" stroke-linecap="round" d="M66 66l26 44"/>
<circle cx="52" cy="46" r="35" fill="url(#a)"/><g fill="none" stroke="#fff" stroke-width="7" stroke-linecap="round"><path d="M52 46q9-11 16-1t-9 19-27-8 6-34 38 0 8 44"/></g>
${shine('M26 38q6-18 24-20-14 6-18 22z')}<path fill="#8fe0ff" d="M74 82l-17-6 3 18zM74 82l18-2-9 15z"/><circle cx="74" cy="82" r="5" fill="#4fb8ea"/>`,

  rose: `${gradient('a', ['#ff6a80', '#d3173f'])}<path fill="none" stroke="#2f8a55" stroke-width="6" stroke-linecap="round" d="M60 66q6 24-4 46"/>
<path fill="#3fae6c" d="M61 88q6-24 34-22-4 24-34 22zM57 98q-8-20-32-16 6 20 32 16z"/><path fill="#2f8a55" d="M34 56q26 26 52 0-6 22-26 22T34 56z"/>
<path fill="url(#a)" d="M60 74q-36-4-34-40 12 2 18 8 4-20 18-30 10 8 14 26 8-6 18-6 4 38-34 42z"/>
<path fill="#b30f35" d="M60 70q-18-8-16-28 8 14 18 14t18-16q4 24-20 30z"/><path fill="#ff8c9c" d="M62 12q-16 16-8 32 14 0 16-14 0-10-8-18z"/><path fill="#d3173f" d="M62 20q-6 10-2 18 8-2 8-10 0-4-6-8z"/>`,

  coffee: `${gradient('a', ['#ffffff', '#dfe3f2'])}${gradient('b', ['#ff9a4d', '#ff7300'])}<path fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".6" d="M48 22q-7-7 0-14M64 22q-7-7 0-14"/>
<path fill="url(#a)" d="M28 38h64l-7 68q-1 6-7 6H42q-6 0-7-6z"/><path fill="#6d4630" d="M24 28q0-4 4-4h64q4 0 4 4v10H24z"/><path fill="#8a5c40" d="M24 28q0-4 4-4h64q4 0 4 4v2H24z"/>
<path fill="url(#b)" d="M30 56h60l-3 32H33z"/><path fill="#fff" d="M60 82q-15-9-12-17 5-6 12 1 7-7 12-1 3 8-12 17z"/>${shine('M34 42h7l4 66h-3q-2 0-2-4z')}`,

  bear: `${gradient('a', ['#d99a62', '#a8683a'])}<g fill="url(#a)"><circle cx="32" cy="34" r="17"/><circle cx="88" cy="34" r="17"/></g><g fill="#f3cfa4"><circle cx="32" cy="35" r="9"/><circle cx="88" cy="35" r="9"/></g>
<circle cx="60" cy="60" r="41" fill="url(#a)"/><ellipse cx="60" cy="73" rx="20" ry="16" fill="#f8dfbf"/><ellipse cx="60" cy="65" rx="7" ry="5" fill="#4a2a1a"/>
<path fill="none" stroke="#4a2a1a" stroke-width="3" stroke-linecap="round" d="M60 69v6m-8 2q8 7 16 0"/><circle cx="42" cy="55" r="5" fill="#33201a"/><circle cx="78" cy="55" r="5" fill="#33201a"/><circle cx="40" cy="53" r="1.6" fill="#fff"/><circle cx="76" cy="53" r="1.6" fill="#fff"/>
<g fill="#ff9d8a" opacity=".6"><circle cx="33" cy="69" r="6"/><circle cx="87" cy="69" r="6"/></g><path fill="#ff4f7b" d="M60 104l-22-11v21zM60 104l22-11v21z"/><circle cx="60" cy="104" r="7" fill="#d92a5c"/>`,

  cake: `${gradient('a', ['#ffd9e6', '#ff9dbd'])}${gradient('b', ['#fff6e4', '#f2d3a2'])}<ellipse cx="60" cy="104" rx="52" ry="9" fill="#c9d3f0"/><path fill="url(#b)" d="M18 66h84v34q-42 12-84 0z"/>
<path fill="url(#a)" d="M18 62q42-12 84 0v16q-6 9-12 0t-12 4-12 0-12 2-12-2-12 0-12-4z"/><path fill="url(#b)" d="M36 38h48v22q-24 8-48 0z"/><path fill="url(#a)" d="M36 36q24-9 48 0v12q-6 8-12 0t-12 3-12-3-12 0z"/>
<path stroke="#7fb2ff" stroke-width="5" stroke-linecap="round" d="M60 31V17"/><path fill="#ffb52e" d="M60 14q-7-5 0-13 7 8 0 13z"/><g fill="#e5304f"><circle cx="44" cy="34" r="5"/><circle cx="76" cy="34" r="5"/><circle cx="27" cy="60" r="5"/><circle cx="93" cy="60" r="5"/></g><path stroke="#fff" stroke-width="4" stroke-linecap="round" d="M36 92h0M52 95h0M68 95h0M84 92h0"/>`,

  balloon: `${gradient('a', ['#ffd166', '#ff7300'])}${gradient('b', ['#ff7a8a', '#d9305f'])}<path fill="url(#a)" d="M60 6c30 0 42 22 38 42-3 15-18 26-24 36H46C40 74 25 63 22 48 18 28 30 6 60 6z"/>
<path fill="url(#b)" d="M60 6c13 0 20 22 18 42-1 15-8 26-10 36H52c-2-10-9-21-10-36C40 28 47 6 60 6z"/><path fill="#fff2d6" d="M60 6c5 0 7 22 6 42 0 15-2 26-3 36h-6c-1-10-3-21-3-36-1-20 1-42 6-42z"/>
<path stroke="#e8d8c0" stroke-width="2" d="M48 84l4 14M72 84l-4 14"/><path fill="#9a5f35" d="M48 97h24l-3 17H51z"/><path fill="#c98a52" d="M46 95h28v5H46z"/>${shine('M32 40q0-20 14-26-8 12-8 28z')}`,

  guitar: `${gradient('a', ['#f0a24a', '#b85d1f'])}<g transform="translate(57 64) rotate(38) scale(.86) translate(-60 -56)"><path fill="#5a3420" d="M55-4h10v56H55z"/><path fill="#3a2016" d="M52-14h16l-2 18H54z"/><path stroke="#e9e2d8" stroke-width="4" stroke-linecap="round" d="M50-9h0M50-1h0M70-9h0M70-1h0"/>
<path fill="url(#a)" d="M60 44c14-4 24 2 23 14-1 8-5 8-3 14 2 5 9 8 9 21 0 16-14 23-29 23s-29-7-29-23c0-13 7-16 9-21 2-6-2-6-3-14-1-12 9-18 23-14z"/><circle cx="60" cy="72" r="10" fill="#33190f"/><path fill="#4a2617" d="M48 96h24v6H48z"/>
<path stroke="#fff4dd" stroke-width="1" d="M57-4v102M60-4v102M63-4v102"/>${shine('M42 58q0-8 8-9-5 6-4 14zM36 92q0-8 6-13 0 8-1 16z')}</g>`,

  ring: `${gradient('a', ['#ffffff', '#8fdcff', '#4a9df0'])}${gold}<circle cx="60" cy="78" r="29" fill="none" stroke="url(#gold)" stroke-width="10"/><path fill="none" stroke="#fff6cf" stroke-width="3" stroke-linecap="round" d="M35 68q6-12 16-16"/>
<path fill="url(#gold)" d="M46 50h28l-6 9H52z"/><path fill="url(#a)" d="M41 10h38l13 15-32 31-32-31z"/><path fill="#fff" opacity=".7" d="M41 10h19l-10 15H28z"/><path fill="#2f7fd6" opacity=".35" d="M92 25L60 56l10-31z"/><path fill="none" stroke="#fff" stroke-width="1.5" opacity=".8" d="M28 25h64M50 25l10 31 10-31-10-15z"/>
<path fill="#fff" d="M98 2l3 8 8 3-8 3-3 8-3-8-8-3 8-3zM20 38l2 5 5 2-5 2-2 5-2-5-5-2 5-2z"/>`,

  crown: `${gold}<path fill="url(#gold)" d="M14 34l24 22L60 16l22 40 24-22-10 62H24z"/><path fill="#fff" opacity=".35" d="M14 34l24 22L60 16v80H24z"/><path fill="#c8740f" d="M24 88h72l-2 16H26z"/><path fill="#ffd75e" d="M24 88h72v5H24z"/>
<g fill="#fff2b8"><circle cx="14" cy="31" r="7"/><circle cx="60" cy="13" r="8"/><circle cx="106" cy="31" r="7"/></g><path fill="#ff4a6b" d="M60 56l10 13-10 13-10-13z"/><path fill="#ff9fb0" d="M60 56v13H50z"/><circle cx="35" cy="76" r="6" fill="#46b8ff"/><circle cx="85" cy="76" r="6" fill="#46b8ff"/>${times(5, (at) => `<circle cx="${36 + at * 12}" cy="98" r="3" fill="#fff2b8"/>`)}`,

  car: `${gradient('a', ['#ff6b5e', '#d01f3c'])}<ellipse cx="60" cy="93" rx="54" ry="6" opacity=".35"/><path fill="url(#a)" d="M4 78q0-16 16-19l20-4q14-19 34-19 20 0 30 20 12 3 13 17l-2 12H8z"/>
<path fill="#bfe9ff" d="M47 55q10-12 24-12v13zM76 43q12 1 18 14l-18-1z"/><path fill="#fff" opacity=".7" d="M52 53q6-7 12-8l-6 9z"/><path fill="#8f0f2a" d="M8 78h108l-2 8H8z"/><path fill="#ffe27a" d="M6 68q6-5 15-4-4 8-15 8z"/><path fill="#ffb3a8" d="M24 61l20-3h58l4 4H24z" opacity=".6"/>
<g fill="#1c1a26"><circle cx="31" cy="83" r="14"/><circle cx="91" cy="83" r="14"/></g><g fill="#dfe3ee"><circle cx="31" cy="83" r="7"/><circle cx="91" cy="83" r="7"/></g><path stroke="#fff" stroke-width="3" stroke-linecap="round" opacity=".5" d="M100 28h16M106 38h10"/>`,

  rocket: `${gradient('a', ['#ffffff', '#cfd8f2'])}${gradient('b', ['#fff3a0', '#ff9a1f', '#ff4d2e'])}<g transform="rotate(35 60 60)"><path fill="url(#b)" d="M48 92q-4 16 12 30 16-14 12-30z"/><path fill="#fff7c8" d="M55 92q-2 9 5 17 7-8 5-17z"/>
<path fill="#ff5b6e" d="M42 62L24 84v14l20-10zM78 62l18 22v14L76 88z"/><path fill="url(#a)" d="M60-4q22 22 22 56 0 24-8 42H46q-8-18-8-42Q38 18 60-4z"/><path fill="#ff5b6e" d="M60-4q12 12 17 28H43Q48 8 60-4z"/>
<circle cx="60" cy="46" r="12" fill="#5a6ea8"/><circle cx="60" cy="46" r="8" fill="#8fe0ff"/><path fill="#fff" d="M55 44q1-5 6-5-4 2-4 6z"/><path fill="#ff5b6e" d="M46 88h28l-2 6H48z"/><path opacity=".08" d="M66 4q16 22 16 48 0 24-8 42h-8z"/></g><path fill="#fff" d="M20 14l2 6 6 2-6 2-2 6-2-6-6-2 6-2z"/>`,

  star: `${gradient('a', ['#fff6b8', '#ffd23f', '#ff9f1c'])}<g fill="none" stroke="#ffe9a3" stroke-width="6" stroke-linecap="round" opacity=".55"><path d="M16 104q10-22 24-32M36 112q6-18 16-28M8 84q10-14 22-20"/></g>
<path fill="url(#a)" stroke="#ffb733" stroke-width="5" stroke-linejoin="round" d="M66 10l14 29 32 5-23 22 5 32-28-15-29 15 6-32-23-22 32-5z"/>${shine('M64 18l-10 22-26 4 20 5 12-8z')}
<g fill="#7a4312"><circle cx="56" cy="56" r="4"/><circle cx="77" cy="56" r="4"/></g><path fill="none" stroke="#7a4312" stroke-width="3" stroke-linecap="round" d="M61 65q5 5 11 0"/><g fill="#ff8a5c" opacity=".6"><circle cx="48" cy="64" r="5"/><circle cx="85" cy="64" r="5"/></g>`,

  castle: `${gradient('a', ['#ffe3f1', '#d79be0'])}${gradient('b', ['#8f7bff', '#5a45d1'])}<g transform="translate(5 12) scale(.91)"><ellipse cx="60" cy="110" rx="56" ry="8" fill="#7fd6a0"/><path fill="url(#a)" d="M14 56h20v52H14zM86 56h20v52H86zM46 36h28v72H46zM30 72h60v36H30z"/>
<path fill="#fff" d="M30 66h8v6h7v-6h8v6h14v-6h8v6h7v-6h8v10H30z"/><path fill="url(#b)" d="M24 28l14 28H10zM96 28l14 28H82zM60 4l19 33H41z"/><path stroke="#f5e8ff" stroke-width="2" d="M24 28V16M96 28V16M60 6V-6"/><path fill="#ff6f91" d="M24 15l13 4-13 5zM96 15l13 4-13 5zM60-6l15 5-15 5z"/>
<path fill="#8a4c7a" d="M50 108V90q10-14 20 0v18z"/><g fill="#ffd86b"><path d="M55 56v-7q5-7 10 0v7zM20 74v-7q4-6 8 0v7zM92 74v-7q4-6 8 0v7z"/></g>${shine('M48 38h5v52h-5zM16 58h4v46h-4z')}</g>`,
  goldApple: `${gradient('a', ['#fffac4', '#ffd23f', '#ee8a12'])}<path fill="none" stroke="#7a4216" stroke-width="6" stroke-linecap="round" d="M60 36q0-16 10-24"/><path fill="#6fd07a" d="M66 24q12-18 34-12-10 20-34 12z"/><path fill="#3c9a5c" d="M66 24q16-2 34-12-10 20-34 12z"/>
<path fill="url(#a)" d="M60 36c14-13 42-9 44 19 2 30-20 57-36 53-5-1-11-1-16 0-16 4-38-23-36-53 2-28 30-32 44-19z"/><path fill="#c8620a" opacity=".35" d="M104 55c2 30-20 57-36 53-5-1-11-1-16 0 34-6 48-30 44-68 5 3 8 8 8 15z"/>
${shine('M28 56q2-14 15-15-9 7-8 22-1 10-5 6-3-5-2-13z')}<path fill="#fff" d="M98 78l3 8 8 3-8 3-3 8-3-8-8-3 8-3zM22 18l2 6 6 2-6 2-2 6-2-6-6-2 6-2z"/>`,

  chest: `${gold}${gradient('a', ['#c87bff', '#7a3fd6'])}${gradient('b', ['#9a55ea', '#5a2bb0'])}<ellipse cx="60" cy="104" rx="48" ry="7" opacity=".25"/><path fill="url(#a)" d="M14 54q0-30 26-30h40q26 0 26 30v4H14z"/><path fill="url(#b)" d="M16 58h88v38q0 6-6 6H22q-6 0-6-6z"/>
<path fill="url(#gold)" d="M12 52h96v10H12zM26 25h12v77H26zM82 25h12v77H82z"/><path fill="url(#gold)" d="M46 48h28v18q0 12-14 14-14-2-14-14z"/><path fill="#7a3a08" d="M60 56a5 5 0 0 1 3 9l1 7h-8l1-7a5 5 0 0 1 3-9z"/>
${shine('M18 50q0-20 18-22-9 6-10 22zM20 66h4v30h-4z')}<path fill="#fff6c9" d="M100 8l3 8 8 3-8 3-3 8-3-8-8-3 8-3zM18 8l2 5 5 2-5 2-2 5-2-5-5-2 5-2z"/>`,
}

/**
 * Follows the keys of drawings, so a new drawing extends the type by itself, and renaming one
 * makes the compiler point out typed uses of the old name. This works because drawings has no type
 * annotation: declared as a record with string keys, it would turn this type into plain string and
 * let a misspelt gift pass. The type is gone at run time, so a name that arrives as ordinary text
 * still needs the check in paintGift.
 */
export type GiftPicture = keyof typeof drawings
/**
 * Only writes the address and draws nothing: rose gives cloud:/pictures/gift/rose.webp. The key
 * goes in unescaped, which works while the keys are plain letters; one with a slash or a question
 * mark would change the meaning of the address. Upper and lower case count, as in goldApple,
 * because paintGift compares names exactly. It also expects the bare key, so the ending has to be
 * off before the name gets there: rose is found, rose.webp is not.
 */
export const giftIcon = (name: GiftPicture) => `cloud:/pictures/gift/${name}.webp`

/**
 * Takes any string and gives null for a name without a drawing. The check has to be hasOwn: a
 * plain lookup of a name like toString would find the method that objects inherit and pass a
 * function on as if it were markup. Only after this check does the cast to GiftPicture hold. The
 * sheet is 120 by 120, the units in which the drawings are written, so changing these two numbers
 * alone would crop the gifts or leave a margin. The last argument is the scale, as in bubbles.ts.
 */
export const paintGift = (name: string) =>
  Object.hasOwn(drawings, name) ? svg(120, 120, drawings[name as GiftPicture], 2) : null
