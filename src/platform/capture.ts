/** A part of the screen as a picture; gives its data address. */
export async function capture(element: HTMLElement): Promise<string> {
  const { domToPng } = await import('modern-screenshot')
  return domToPng(element, { scale: 2, backgroundColor: '#fff' })
}
