import { rpxToPx } from '@/platform/system-info'
import { withText } from '@/platform/text-scale'

/** Two lines of a name, the description, the sales and the prices, one below the other */
const TEXT = 36 + 14 + 14 + 32
/** What stands between them, and between two rows */
const GAPS = 20
const STEPPER = 26

/** Large text on a narrow screen leaves no room for the stepper beside a price of three digits. */
function isStepperBelow() {
  // Without the rail, the picture and the distances
  const besidePicture = rpxToPx(750 - 160 - 180) - 30
  return besidePicture < withText(70) + 3 * STEPPER
}

/** px from one goods of the list to the next */
export const rowHeight = () => withText(TEXT) + GAPS + (isStepperBelow() ? withText(STEPPER) : 0)
