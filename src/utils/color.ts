const COLOR =
  /^(?:#(?:[\da-f]{3,4}|[\da-f]{6}|[\da-f]{8})|(?:rgb|hsl)a?\([\d.,%\s/]+(?:deg)?[\d.,%\s/]*\)|[a-z]{3,20})$/i

/** A plain colour, safe to stand in style text: no function but rgb and hsl, no second declaration. */
export const isColor = (text: string) => COLOR.test(text.trim())
