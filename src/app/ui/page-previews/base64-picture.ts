/** The address of a picture that is given as Base64. Whatever its format, browsers look at the picture itself. */
export function addressOfBase64(picture: string): string {
  return `data:image/gif;base64,${picture}`;
}
