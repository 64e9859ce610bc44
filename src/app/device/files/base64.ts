/** The browser's own reader does this beside the main thread. */
export function toBase64(content: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve((reader.result as string).split(',')[1] ?? '');
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(content);
  });
}

/** Fails when the text is no Base64. */
export async function fromBase64(text: string, type: string): Promise<Blob> {
  return (await fetch(`data:${type};base64,${text}`)).blob();
}
