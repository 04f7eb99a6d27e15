const COLORS = ['#2f7fd1', '#d6244f', '#b26a00', '#1c7c45', '#7b4bc4', '#00808a']

/** Every price area has a colour of its own. */
export const areaColor = (rank: number) =>
  COLORS[Math.max(0, rank - 1)] ?? `hsl(${(rank * 137) % 360} 60% 40%)`
