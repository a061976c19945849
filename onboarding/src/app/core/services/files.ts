/**
 * Turns files into data URLs and back, one way through the events of a `FileReader`, the other by
 * decoding base64.
 */
export function dataUrlOf(file: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result));
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(file);
  });
}

export async function fileOf(dataUrl: string, name: string): Promise<File> {
  // A text that does not match leaves both parts undefined and gives an empty file.
  const [, type, content] = /^data:([^;,]*)[^,]*;base64,(.*)$/s.exec(dataUrl) ?? [];
  const bytes = Uint8Array.from(atob(content ?? ''), (letter) => letter.charCodeAt(0));
  return new File([bytes], name, { type });
}
