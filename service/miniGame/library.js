/* Stands for the library of the mini-games: a ball that can be dragged, and opens their page with a tap. */
(() => {
  // The pixels that a pointer may stray from where it was pressed and still count as a tap.
  const SLIP = 6;
  let shown = [];

  function make(tag, style) {
    const element = document.createElement(tag);
    element.style.cssText = style;
    return element;
  }

  function init({ url, zIndex, diameter, headerText, closeButtonText }) {
    const ball = make(
      'button',
      `position:absolute;z-index:${zIndex};padding:0;border:0;background:none;touch-action:none`,
    );
    ball.className = 'dragQuendrelBallClass';
    ball.ariaLabel = 'Mini-games';
    ball.innerHTML = `<svg width="${diameter}" height="${diameter}" viewBox="0 0 70 70">
      <circle cx="35" cy="35" r="27" fill="#7a3fd1" stroke="#fac73d" stroke-width="3"/>
      <rect x="21" y="21" width="28" height="28" rx="6" fill="#fff"/>
      <path d="M28 28h0M35 35h0M42 42h0" stroke="#2b1650" stroke-width="6" stroke-linecap="round"/></svg>`;

    const box = make(
      'section',
      `position:absolute;z-index:${zIndex + 1};inset:20% 8%;overflow:hidden;border:1px solid #fac73d;border-radius:16px;background:#1d1140;color:#fff`,
    );
    const header = make(
      'header',
      'display:flex;align-items:center;justify-content:space-between;height:48px;padding-left:16px',
    );
    const title = make('small', '');
    const close = make('button', 'height:48px;padding:0 16px;border:0;background:none;color:inherit;font-weight:700');
    const page = make('iframe', 'width:100%;height:calc(100% - 48px);border:0');
    header.append(title, close);
    box.append(header, page);
    box.hidden = true;
    close.onclick = () => {
      box.hidden = true;
    };

    // The browser sends a click after a drag too, so the ball's click handler asks this function
    // whether the press was one.
    const wasDragged = draggable(ball, ball);
    // Only the title is the grip of the box, which leaves the close button its own clicks.
    draggable(title, box);
    ball.onclick = () => {
      if (wasDragged()) return;
      // The page loads when the box is first opened; later openings find `src` set and keep the
      // page as it was.
      page.src ||= url;
      box.hidden = false;
    };
    shown = [ball, box];
    document.body.append(ball, box);

    const game = {
      ball,
      set headerText(text) {
        title.textContent = text;
      },
      set closeButtonText(text) {
        close.textContent = text;
      },
    };
    // `Object.assign` runs the two setters, which puts the first texts into the header.
    return Object.assign(game, { headerText, closeButtonText });
  }

  function draggable(grip, moved) {
    let hasMoved = false;
    grip.style.touchAction = 'none';
    grip.onpointerdown = (down) => {
      const { offsetLeft, offsetTop, offsetWidth, offsetHeight } = moved;
      hasMoved = false;
      // With the capture, moves still arrive when the pointer leaves the grip; losing it ends the
      // drag.
      grip.setPointerCapture(down.pointerId);
      grip.onpointermove = ({ clientX, clientY }) => {
        const [dx, dy] = [clientX - down.clientX, clientY - down.clientY];
        // Once true, this stays true until the next press, even if the pointer returns. A shift of
        // 3 and 4 is 5 pixels, still a tap; 6 and 8 make 10, a drag.
        hasMoved ||= Math.hypot(dx, dy) > SLIP;
        const [left, top, width, height] = [offsetLeft + dx, offsetTop + dy, offsetWidth, offsetHeight].map(
          (n) => `${n}px`,
        );
        // The size is fixed as well, because the box gets its own from `inset` and would stretch
        // or shrink if only `left` and `top` changed.
        if (hasMoved) Object.assign(moved.style, { left, top, width, height });
      };
    };
    grip.onlostpointercapture = () => {
      grip.onpointermove = null;
    };
    return () => hasMoved;
  }

  function destroy() {
    // `splice(0)` empties the list while handing over its elements, so a second call finds nothing
    // to remove.
    for (const element of shown.splice(0)) element.remove();
    return true;
  }

  window.minigame_lib = { init, destroy };
})();
