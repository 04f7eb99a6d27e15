/** A picture as a style's background; its address stays as the server wrote it. */
export const cssPicture = (address: string) => `url(${JSON.stringify(address)})`
