/**
 * The buttons of `bar` show the elements below `root` whose `data-tab` is their value, and hide the others. Returns the
 * way to choose one without a tap.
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
