/** Sharp enough to read the small print of a page. */
const longestSide = 2800;

/** Tells a damaged picture or PDF file from a good one. Of other files nothing is known. */
export async function isReadable(file: File): Promise<boolean> {
  if (file.type === 'application/pdf') return (await file.slice(0, 1024).text()).includes('%PDF-');
  if (!/^image\/(png|jpe?g)$/.test(file.type)) return file.size > 0;
  try {
    (await createImageBitmap(file)).close();
    return true;
  } catch {
    return false;
  }
}

/** Today's phones take larger pictures than the bank does. */
export async function shrink(picture: File): Promise<File> {
  const drawn = await createImageBitmap(picture);
  const scale = Math.min(1, longestSide / Math.max(drawn.width, drawn.height));
  const canvas = Object.assign(document.createElement('canvas'), { width: drawn.width * scale, height: drawn.height * scale });
  const page = canvas.getContext('2d')!;
  page.fillStyle = '#fff'; // what was clear in a PNG would turn black
  page.fillRect(0, 0, canvas.width, canvas.height);
  page.drawImage(drawn, 0, 0, canvas.width, canvas.height);
  drawn.close();
  const content = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/jpeg', 0.85));
  return content ? new File([content], picture.name.replace(/(\.\w+)?$/, '.jpg'), { type: 'image/jpeg' }) : picture;
}
