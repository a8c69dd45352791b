import { useEffect, useState } from 'preact/hooks'
import { assetUrl, localizedAssetPath } from '../../core/assets'
import { find, findOrNull } from '../../core/services'
import { mostPixelsAt, thumbnailUrl } from '../../net/thumbnail'
import { Picture, type PictureLook } from './Picture'

interface Props extends PictureLook {
  /** A web address, the path of a file on this device ("/…"), or the path of one of the app's own pictures. */
  source?: string | null
  noThumbnail?: boolean
  /** The picture contains words: there is one for each language. */
  localizedAsset?: boolean
}

/** Shows any picture: from the web, from this device or from the app itself. */
export function AppImage({ source, noThumbnail, localizedAsset, placeholder, ...look }: Props) {
  if (!source) return <Picture {...look} url={null} placeholder={placeholder} />
  if (source.startsWith('http')) {
    const address = noThumbnail ? source : thumbnailUrl(source, look.width, look.height, look.fit)
    return <WebPicture key={address} {...look} address={address} placeholder={placeholder} />
  }
  const path = localizedAsset ? localizedAssetPath(source) : source
  if (path.startsWith('/')) return <FilePicture key={path} {...look} path={path} />
  return <Picture {...look} url={assetUrl(path)} />
}

type WebLook = PictureLook & { address: string }

function WebPicture({ address, ...look }: WebLook) {
  const [isAtHand] = useState(() => findOrNull('ImageCache')?.isAtHand(address))
  // It shows at once: a placeholder would only flash.
  if (isAtHand) return <Picture {...look} url={address} mostPixels={mostPixelsAt(address)} placeholder={null} />
  return <ComingPicture {...look} address={address} />
}

function ComingPicture({ address, placeholder, errorView, ...look }: WebLook) {
  const cache = findOrNull('ImageCache')
  const [otherSize, setOtherSize] = useState(() => cache?.findOtherSize(address))
  const [url, setUrl] = useState(() => {
    const atHand = cache ? cache.find(address) : address
    if (!atHand) void cache!.read(address).then((opened) => setUrl(opened))
    return atHand
  })
  if (url === address) {
    // Those of the first page are asked for before anybody knows what this device has kept.
    const lookHere = () =>
      void cache?.readLate(address).then((opened) => opened && (cache.has(address) ? setUrl : setOtherSize)(opened))
    const keep = () => cache?.remember(address)
    // Somebody's face in a list stands in for the larger one on their page, until that has come.
    const standIn = otherSize && <Picture {...look} url={otherSize} errorView={errorView} />
    const views = { placeholder: standIn || placeholder, errorView: standIn || errorView }
    return <Picture {...look} {...views} url={url} mostPixels={mostPixelsAt(address)} onLoad={keep} onLost={lookHere} />
  }
  const askNetwork = () => {
    cache?.forget(address)
    setUrl(address)
  }
  // It comes from this device in a moment: a placeholder would only flash.
  return <Picture {...look} url={url} errorView={errorView} onFailed={askNetwork} />
}

function FilePicture({ path, ...look }: PictureLook & { path: string }) {
  const [url, setUrl] = useState<string | null>(null)
  useEffect(() => {
    let opened = ''
    let isShown = true
    const files = find('Files')
    async function open() {
      const file = await files.read(path)
      if (!isShown) return
      if (!file && files.unlocking) return void files.unlocking.then(open)
      opened = file ? URL.createObjectURL(file.content) : ''
      setUrl(opened)
    }
    void open()
    return () => {
      isShown = false
      URL.revokeObjectURL(opened)
    }
  }, [path])
  return <Picture {...look} url={url} />
}
