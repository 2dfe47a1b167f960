import qrcode from 'qrcode-generator'

/** The markup of a QR picture that a scanner reads as this text. */
export function drawQrCode(text: string): string {
  // 0 takes the smallest size that the text fits into.
  const code = qrcode(0, 'M')
  code.addData(String.fromCharCode(...new TextEncoder().encode(text)), 'Byte')
  code.make()
  return code.createSvgTag({ cellSize: 8, margin: 32 })
}
