/** Amounts, counts, phones, e-mails and what else a new one takes the place of; identity numbers are rather corrected. */
const AMOUNT =
  '[inputmode="decimal"], [inputmode="tel"], [type="tel"], [inputmode="email"], [type="email"], [role="spinbutton"], [data-typed-over], [data-typed-over] input'
/** The amount that the user is about to change, until something is typed */
let entered: HTMLInputElement | HTMLTextAreaElement | undefined

function enter(field: EventTarget | null) {
  const isText = field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement
  entered = isText && field.matches(AMOUNT) ? field : undefined
}

/** Decimal keys have a comma and no point where the phone's region writes "12,5". */
function writePoint(event: Event) {
  const { target: field } = event
  // A keyboard that is still composing would write its text a second time.
  if (!(event instanceof InputEvent) || event.data !== ',' || event.isComposing) return
  if (!(field instanceof HTMLInputElement) || field.inputMode !== 'decimal') return
  const { selectionStart: caret } = field
  if (caret) field.setRangeText('.', caret - 1, caret, 'end')
}

/**
 * What is typed takes the place of the amount that stands in a field, instead of joining it: the first tap
 * chooses it wholly, another one places the caret.
 */
export function chooseWholeAmounts() {
  document.addEventListener('focusin', ({ target }) => {
    enter(target)
    entered?.select()
  })
  document.addEventListener('input', () => enter(null))
  // Before the field's own listeners
  document.addEventListener('input', writePoint, { capture: true })
  // Some browsers place the caret only after the focus, and a field may have had the focus before.
  const handleTap = ({ target }: MouseEvent) => {
    const field = entered
    if (!field || target !== field) return
    const choose = () => {
      // What is chosen twice, Android also keeps through the next tap.
      if (field.selectionStart === field.selectionEnd) field.select()
    }
    choose()
    // WebKit places it after the click.
    setTimeout(() => {
      if (field !== entered) return
      choose()
      enter(null)
    })
  }
  document.addEventListener('click', handleTap, { capture: true })
}

/**
 * An iPhone zooms into a field with small text, and stays there. This limit stops only that: its browser
 * lets the fingers zoom all the same.
 */
function keepSizeForFields() {
  if (!CSS.supports('-webkit-touch-callout', 'none')) return
  const viewport = document.querySelector<HTMLMetaElement>('meta[name="viewport"]')
  if (viewport) viewport.content += ', maximum-scale=1'
}

/**
 * An iPhone and most browsers lay the keyboard over the page instead of making room for it: the app takes
 * the height that is left, and brings the field that is being typed in back into view.
 */
export function keepFieldsVisible() {
  keepSizeForFields()
  const view = window.visualViewport
  if (!view) return
  let height = 0
  const adjust = () => {
    // A zoomed page keeps its size.
    const left = Math.round(view.height * view.scale)
    if (left === height) return
    const isSmaller = left < height
    height = left
    document.documentElement.style.setProperty('--window-height', `${height}px`)
    // The browser has pushed the page up for the field; now that it fits, it stands where it was.
    window.scrollTo(0, 0)
    const field = document.activeElement
    // In the middle: at the edge it would lie under the page's sticky bars.
    if (isSmaller && field?.matches('input, textarea, [contenteditable]'))
      field.scrollIntoView({ block: 'center' })
    // Android puts its keyboard away without taking the focus: the next tap is a first one again.
    if (!isSmaller) enter(field)
  }
  view.addEventListener('resize', adjust)
  adjust()
}
