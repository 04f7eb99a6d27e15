/** Pictures of this server are kept as their paths. */
export const pictureAddress = (origin: string, picture: string) =>
  picture.startsWith('/') ? origin + picture : picture
