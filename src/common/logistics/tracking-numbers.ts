/** One number a line, as people type and paste them. */
export const splitNumbers = (text: string) =>
  text
    .split('\n')
    .map(line => line.trim())
    .filter(Boolean)
