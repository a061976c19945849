/**
 * Draws sample documents on a canvas and returns them as PNG data URLs. The sheet function
 * prepares an 860 by 540 background with a title, then hands its pen to a callback that adds
 * portrait, chip and text bars in fixed pixel positions. A table picks the drawing by document
 * type, and nothing is drawn until a picture is asked for.
 */
const ink = '#173d4d';

type Pen = CanvasRenderingContext2D;

/**
 * The box is a quarter higher than wide: size 432 gives 540, the full height of the sheet.
 */
function head(pen: Pen, x: number, y: number, size: number): void {
  pen.fillStyle = '#c9dfe6';
  pen.fillRect(x, y, size, size * 1.25);
  pen.save();
  pen.beginPath();
  pen.rect(x, y, size, size * 1.25);
  // The shoulders' centre lies below the box, at 1.3 times its size, so the clip cuts them off at
  // the edge. The restore at the end lifts the clip, or later drawing would be cut as well.
  pen.clip();
  pen.fillStyle = '#2c6d84';
  pen.beginPath();
  // An end angle of 7 is more than a full turn of about 6.28, so the ellipse closes.
  pen.ellipse(x + size / 2, y + size * 1.3, size * 0.44, size * 0.5, 0, 0, 7);
  pen.fill();
  pen.fillStyle = '#e3b48f';
  pen.beginPath();
  pen.ellipse(x + size / 2, y + size * 0.5, size * 0.22, size * 0.29, 0, 0, 7);
  pen.fill();
  pen.restore();
}

function lines(pen: Pen, x: number, y: number, widths: readonly number[]): void {
  pen.fillStyle = 'rgb(23 61 77 / 45%)';
  // Rows are 52 apart and 16 high: seven rows from 130 start their last bar at 442 and end at 458,
  // still on the sheet.
  widths.forEach((width, row) => pen.fillRect(x, y + row * 52, width, 16));
}

function chip(pen: Pen, x: number, y: number): void {
  pen.fillStyle = '#d8b25a';
  pen.beginPath();
  pen.roundRect(x, y, 110, 84, 14);
  pen.fill();
  pen.strokeStyle = '#8a6c25';
  pen.lineWidth = 3;
  pen.strokeRect(x + 36, y + 4, 38, 76);
}

function sheet(title: string, draw: (pen: Pen) => void): string {
  const canvas = Object.assign(document.createElement('canvas'), { width: 860, height: 540 });
  const pen = canvas.getContext('2d')!;
  const colours = pen.createLinearGradient(0, 0, 860, 540);
  colours.addColorStop(0, '#f3f8fa');
  colours.addColorStop(1, '#bcdbe4');
  pen.fillStyle = colours;
  pen.fillRect(0, 0, 860, 540);
  pen.fillStyle = ink;
  pen.font = '600 34px system-ui, sans-serif';
  pen.fillText(title, 48, 72);
  draw(pen);
  return canvas.toDataURL('image/png');
}

const page = (title: string) => () => sheet(title, (pen) => lines(pen, 48, 130, [560, 700, 640, 420, 700, 520, 300]));
const passport = () =>
  sheet('SAMPLE · Passport', (pen) => {
    head(pen, 48, 120, 220);
    lines(pen, 320, 130, [420, 340, 460, 280]);
    lines(pen, 48, 440, [764, 764]);
  });

const drawings: Record<string, () => string> = {
  EIB: () =>
    sheet('SAMPLE · Identity card, back', (pen) => {
      chip(pen, 48, 130);
      lines(pen, 220, 140, [420, 520]);
      lines(pen, 48, 340, [764, 764, 764]);
    }),
  PP: passport,
  PP2: passport,
  TRADE_LICENSE: page('SAMPLE · Trade licence'),
  RESIDENCE_VISA: page('SAMPLE · Residence visa'),
  // With a width of 432, a left edge of 214 centres the portrait: 214 + 432 + 214 = 860.
  SELFIE: () => sheet('', (pen) => head(pen, 214, 0, 432)),
};

/** A document as a camera would see it, for a browser that has none to show. Any other type is a card's front. */
export const samplePicture = (type: string): string => {
  const card = () =>
    sheet('SAMPLE · Identity card', (pen) => {
      lines(pen, 48, 140, [380, 460, 300, 420]);
      chip(pen, 48, 380);
      head(pen, 570, 130, 230);
    });
  return (drawings[type] ?? card)();
};
