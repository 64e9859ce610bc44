/** Draws the picture turned to the right by so many quarters, and gives the canvas its size. */
export function drawTurned(picture: ImageBitmap, quarters: number, canvas: HTMLCanvasElement): void {
  const { width, height } = picture;
  [canvas.width, canvas.height] = quarters % 2 ? [height, width] : [width, height];
  const context = canvas.getContext('2d')!;
  context.translate(canvas.width / 2, canvas.height / 2);
  context.rotate((quarters * Math.PI) / 2);
  context.drawImage(picture, -width / 2, -height / 2);
}
