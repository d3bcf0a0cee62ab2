/**
 * Makes tabs of the buttons of `bar`: each shows the elements below `root` whose `data-tab` is its value, and hides the
 * others. Returns the function that chooses a tab without a tap.
 */
export function tabs<Value extends string>(bar: HTMLElement, root: ParentNode, onTap?: (value: Value) => void) {
  const buttons = [...bar.querySelectorAll('button')];
  function choose(value: Value): void {
    for (const button of buttons) {
      button.classList.toggle('active', button.value === value);
      button.ariaPressed = String(button.value === value);
    }
    for (const part of root.querySelectorAll<HTMLElement>('[data-tab]')) part.hidden = part.dataset.tab !== value;
  }
  for (const button of buttons) {
    button.onclick = () => {
      choose(button.value as Value);
      onTap?.(button.value as Value);
    };
  }
  return choose;
}
