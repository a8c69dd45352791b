// Draws the videos that gifts play: `node cloud/gifts/effects/draw.mjs [NAME…]`. A new drawing has another digest, so
// every device fetches it anew: draw only what has changed. Needs a browser with a canvas (CHROMIUM).
import { readFileSync, writeFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { chromium } from '@playwright/test'
import { createServer } from 'vite'
import { findBrowser } from '../../../tools/browser.mjs'
import { scenes } from './scenes.js'

const here = dirname(fileURLToPath(import.meta.url))
/**
 * Node resolves the package to its build for Node; the page needs the one for browsers, which
 * provides the global HME.
 */
const encoder = createRequire(import.meta.url)
  .resolve('h264-mp4-encoder')
  .replace('.node.js', '.web.js')

/** For a video that shows no gift. */
const EMPTY = '<svg xmlns="http://www.w3.org/2000/svg" width="1" height="1"/>'

/**
 * The colours take 360 by 780 at the left; the alpha stands at half that size from x 364 on and
 * ends at 544, the width of the video. At 25 frames a second, 62 frames last about 2.5 seconds.
 */
const VAP_CONFIG = {
  info: {
    ...{ v: 2, f: 62, w: 360, h: 780, fps: 25, videoW: 544, videoH: 784 },
    ...{ rgbFrame: [0, 0, 360, 780], aFrame: [364, 0, 180, 390], isVapx: 0, orien: 0 },
  },
}

/** Runs in the browser: the colours on black, and beside them their alpha, in grey. */
async function recordVideo({ svg, name, code, info }) {
  // page.evaluate carries this function over without its surroundings, so the scenes come along as
  // text and are imported from a blob.
  const { scenes } = await import(URL.createObjectURL(new Blob([code], { type: 'text/javascript' })))
  const picture = new Image()
  picture.src = `data:image/svg+xml,${encodeURIComponent(svg)}`
  await picture.decode()
  const sheet = (width, height) =>
    Object.assign(document.createElement('canvas'), { width, height }).getContext('2d', { willReadFrequently: true })
  const art = sheet(info.w, info.h)
  const whole = sheet(info.videoW, info.videoH)
  const encoder = await HME.createH264MP4Encoder()
  Object.assign(encoder, { width: info.videoW, height: info.videoH, frameRate: info.fps })
  Object.assign(encoder, { quantizationParameter: 30, groupOfPictures: info.f, speed: 0 })
  encoder.initialize()
  for (let frame = 0; frame < info.f; frame++) {
    // The frame before left source-in behind, under which nothing drawn on an emptied sheet would
    // show.
    art.globalCompositeOperation = 'source-over'
    art.clearRect(0, 0, info.w, info.h)
    scenes[name](art, picture, frame / (info.f - 1))
    whole.fillRect(0, 0, info.videoW, info.videoH)
    whole.drawImage(art.canvas, ...info.rgbFrame)
    // Paints white only where something was drawn and keeps its alpha, so on the black sheet
    // half-transparent becomes mid-grey.
    art.globalCompositeOperation = 'source-in'
    art.fillStyle = '#fff'
    art.fillRect(0, 0, info.w, info.h)
    whole.drawImage(art.canvas, ...info.aFrame)
    encoder.addFrameRgba(whole.getImageData(0, 0, info.videoW, info.videoH).data)
  }
  encoder.finalize()
  return Array.from(encoder.FS.readFile(encoder.outputFilename))
}

/** Tells the player where colours and alpha stand. */
function describe(video) {
  const text = Buffer.from(JSON.stringify(VAP_CONFIG))
  // An MP4 box begins with its length in big-endian order, these 8 bytes included, and then its
  // four-letter type. Standing at the end, it shifts no offsets within the video, and players that
  // don't know it skip it.
  const head = Buffer.alloc(8)
  head.writeUInt32BE(text.length + 8)
  head.write('vapc', 4)
  return Buffer.concat([video, head, text])
}

/**
 * Vite is here to load a TypeScript module into Node; the browser page gets nothing from it.
 */
const vite = await createServer({ server: { middlewareMode: true }, appType: 'custom', logLevel: 'error' })
const { paintGift } = await vite.ssrLoadModule('/cloud/pictures/gifts.ts')
const browser = await chromium.launch({ executablePath: findBrowser() })
const page = await browser.newPage()
await page.addScriptTag({ path: encoder })
for (const name of process.argv.length > 2 ? process.argv.slice(2) : Object.keys(scenes)) {
  const code = readFileSync(join(here, 'scenes.js'), 'utf8')
  const video = await page.evaluate(recordVideo, { svg: paintGift(name) ?? EMPTY, name, code, info: VAP_CONFIG.info })
  const file = describe(Buffer.from(video))
  writeFileSync(join(here, `${name}.mp4`), file)
  console.log(`${name}.mp4  ${Math.round(file.length / 1000)} kB`)
}
await browser.close()
await vite.close()
