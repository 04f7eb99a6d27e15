// The platform's positions are GCJ-02 degrees, devices and outside maps speak WGS-84.
const AXIS = 6378245
const ECCENTRICITY = 0.006693421622965943
const { PI, abs, cos, sin, sqrt } = Math

const wave = (value: number) => ((20 * sin(6 * value * PI) + 20 * sin(2 * value * PI)) * 2) / 3

function transformlat(x: number, y: number) {
  const base = -100 + 2 * x + 3 * y + 0.2 * y * y + 0.1 * x * y + 0.2 * sqrt(abs(x))
  const slow = ((20 * sin(y * PI) + 40 * sin((y / 3) * PI)) * 2) / 3
  return base + wave(x) + slow + ((160 * sin((y / 12) * PI) + 320 * sin((y * PI) / 30)) * 2) / 3
}

function transformlng(x: number, y: number) {
  const base = 300 + x + 2 * y + 0.1 * x * x + 0.1 * x * y + 0.1 * sqrt(abs(x))
  const slow = ((20 * sin(x * PI) + 40 * sin((x / 3) * PI)) * 2) / 3
  return base + wave(x) + slow + ((150 * sin((x / 12) * PI) + 300 * sin((x / 30) * PI)) * 2) / 3
}

/**
 * The polynomials take degrees counted from 105 east and 35 north and give a shift in metres.
 * Dividing by the length of a degree turns it into degrees: at the equator one degree of longitude
 * is 6378245 * PI / 180, about 111321 m, and it shrinks with the cosine of the latitude. Longitude
 * comes first in arguments and result.
 */
export function toGcj02(lng: number, lat: number): [lng: number, lat: number] {
  const radians = (lat / 180) * PI
  const magic = 1 - ECCENTRICITY * sin(radians) ** 2
  const root = sqrt(magic)
  const dLat =
    (transformlat(lng - 105, lat - 35) * 180) / (((AXIS * (1 - ECCENTRICITY)) / (magic * root)) * PI)
  const dLng = (transformlng(lng - 105, lat - 35) * 180) / ((AXIS / root) * cos(radians) * PI)
  return [lng + dLng, lat + dLat]
}

/** The way back, exact to about a metre. */
export function toWgs84(lng: number, lat: number): [lng: number, lat: number] {
  // The shift is measured at the already shifted point, where it is nearly the same: 2 * lng -
  // (lng + d) leaves lng - d.
  const [shiftedLng, shiftedLat] = toGcj02(lng, lat)
  return [2 * lng - shiftedLng, 2 * lat - shiftedLat]
}
