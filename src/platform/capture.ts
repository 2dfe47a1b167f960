/** A part of the screen as a picture; gives its data address. Icons are left out: their font would have to be fetched. */
export async function capture(element: HTMLElement): Promise<string> {
  const { domToPng } = await import('modern-screenshot')
  const filter = (node: Node) => !(node instanceof Element && node.matches('.van-icon'))
  return domToPng(element, { scale: 2, backgroundColor: '#fff', font: false, filter })
}
