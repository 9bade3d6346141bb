import createPurifier from 'dompurify'
import { linkTarget } from '@/core/linkTarget'

const purifier = createPurifier(window)

const tags = [
  ...['p', 'br', 'hr', 'div', 'span', 'blockquote', 'pre', 'h1', 'h2', 'h3', 'h4', 'h5', 'h6'],
  ...['b', 'strong', 'i', 'em', 'u', 's', 'del', 'ins', 'mark', 'small', 'sub', 'sup', 'code', 'a'],
  ...['ul', 'ol', 'li', 'dl', 'dt', 'dd', 'table', 'thead', 'tbody', 'tfoot', 'tr', 'th', 'td'],
]

/** What a style may say about a text; anything else could put it over the app, or load something. */
const styles = ['color', 'font-weight', 'font-style', 'text-align', 'text-decoration']

purifier.addHook('afterSanitizeAttributes', (element) => {
  if (element instanceof HTMLAnchorElement) {
    const target = linkTarget(element)
    if (!target) element.removeAttribute('href')
    // The app itself must stay on the screen, and its own screens don't open beside it.
    if (target !== 'screen') Object.assign(element, { target: '_blank', rel: 'noopener noreferrer' })
  }
  if (!(element instanceof HTMLElement) || !element.hasAttribute('style')) return
  const kept = styles.map((name) => [name, element.style.getPropertyValue(name)]).filter(([, value]) => value)
  element.removeAttribute('style')
  for (const [name, value] of kept) element.style.setProperty(name, value)
})

const attributes = ['href', 'style', 'colspan', 'rowspan', 'start']

/** Keeps of a text by others its formatting, links, lists and tables, and where they belong to it its pictures. */
export const safeMarkup = (markup: string, withPictures = false): string =>
  purifier.sanitize(markup, {
    ALLOWED_TAGS: withPictures ? [...tags, 'img'] : tags,
    ALLOWED_ATTR: withPictures ? [...attributes, 'src', 'alt', 'width', 'height'] : attributes,
    // Screens find their own buttons by such names.
    ALLOW_DATA_ATTR: false,
  })
