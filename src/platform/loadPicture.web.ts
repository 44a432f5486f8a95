/**
 * A browser opens six connections to a host, and logos often lie on the one that streams: a pressed channel would wait
 * behind them. So few load at a time, only those in view, and one that goes away gives its connection back.
 */
const MOST_AT_ONCE = 4

const EMPTY_PICTURE = 'data:image/gif;base64,R0lGODlhAQABAAAAACw='

type Wish = {image: HTMLImageElement; uri: string}

const inView: Wish[] = []
const loading = new Set<Wish>()
const wishes = new WeakMap<Element, Wish>()
const loaded = new Set<string>()
let observer: IntersectionObserver | undefined

/** Answers the function that ends it. The picture before, if there is one, stays until this one is here. */
export function loadPicture(image: HTMLImageElement, uri: string): () => void {
  const wish = {image, uri}
  const finish = ({type}: Event) => {
    if (image.getAttribute('src') !== uri) return
    if (type === 'load') image.style.visibility = ''
    loaded.add(uri)
    loading.delete(wish)
    loadNext()
  }
  image.addEventListener('load', finish)
  image.addEventListener('error', finish)

  // Without any, a browser would frame its place, or draw a torn picture in it.
  if (!image.getAttribute('src')) image.style.visibility = 'hidden'
  if (loaded.has(uri) || /^(data|blob):/.test(uri)) image.src = uri
  else if (typeof IntersectionObserver === 'undefined') want(wish)
  else {
    wishes.set(image, wish)
    observer ??= new IntersectionObserver(followView)
    observer.observe(image)
  }
  return () => {
    image.removeEventListener('load', finish)
    image.removeEventListener('error', finish)
    observer?.unobserve(image)
    drop(wish)
    // An element that merely leaves the page goes on loading, and one without a `src` stays in Chromium's memory with
    // all that it stood in. One that stays on the page gets its next picture now.
    queueMicrotask(() => {
      if (!image.isConnected) image.src = EMPTY_PICTURE
    })
    if (loading.delete(wish)) loadNext()
  }
}

function followView(entries: IntersectionObserverEntry[]) {
  for (const {target, isIntersecting} of entries) {
    const wish = wishes.get(target)
    if (!wish || wish.image.getAttribute('src') === wish.uri) continue
    if (isIntersecting) want(wish)
    else drop(wish)
  }
}

function want(wish: Wish) {
  if (!inView.includes(wish)) inView.push(wish)
  loadNext()
}

function drop(wish: Wish) {
  const at = inView.indexOf(wish)
  if (at >= 0) inView.splice(at, 1)
}

function loadNext() {
  while (loading.size < MOST_AT_ONCE) {
    const wish = inView.shift()
    if (!wish) return
    loading.add(wish)
    wish.image.src = wish.uri
  }
}
