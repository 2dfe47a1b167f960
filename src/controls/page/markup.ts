/**
 * Markup and style texts that come from a server or a record. Only what a text needs gets through: nothing that runs,
 * asks for input, loads a page or leaves its place on the screen.
 */
import DOMPurify from 'dompurify'

const tags = [
  'p',
  'br',
  'div',
  'span',
  'font',
  'center',
  'pre',
  'code',
  'blockquote',
  'hr',
  'a',
  'b',
  'strong',
  'i',
  'em',
  'u',
  's',
  'small',
  'sub',
  'sup',
  'h1',
  'h2',
  'h3',
  'h4',
  'h5',
  'h6',
  'ul',
  'ol',
  'li',
  'table',
  'thead',
  'tbody',
  'tr',
  'th',
  'td',
  'img',
  'video',
  'source',
]
const attributes = [
  'style',
  'color',
  'size',
  'align',
  'href',
  'src',
  'alt',
  'title',
  'width',
  'height',
  'colspan',
  'rowspan',
  'controls',
  'poster',
]
const properties =
  /^(color|background(-color)?|font-(size|weight|style)|line-height|letter-spacing|white-space|text-(align|indent|decoration(-line)?)|(padding|margin)(-\w+)?|border(-(top|right|bottom|left|radius|(top|bottom)-(left|right)-radius))?(-(width|style|color))?|(min-|max-)?(width|height))$/

const purifier = DOMPurify(window)
purifier.addHook('afterSanitizeAttributes', (element) => {
  const style = element.getAttribute('style')
  if (style !== null) element.setAttribute('style', cleanStyle(style))
})

export const cleanMarkup = (html: string) =>
  purifier.sanitize(html, { ALLOWED_TAGS: tags, ALLOWED_ATTR: attributes })

/** Sizes may be given in 750ths of a phone's width, as the server's own editor writes them. */
export function cleanStyle(text: string): string {
  const { style } = document.createElement('i')
  style.cssText = text.replace(/([\d.]+)rpx/g, (_, size: string) => `${Number(size) / 2}px`)
  return Array.from(style)
    .filter((name) => properties.test(name))
    .map((name) => [name, style.getPropertyValue(name)] as const)
    .filter(([, value]) => !/url\(|(^|[\s(])-/.test(value))
    .map(([name, value]) => `${name}: ${value};`)
    .join(' ')
}
