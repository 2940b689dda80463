import { expect, it } from 'vitest';
import { pageTransitionAnimation } from './page-transition-animation';

const HIDDEN_BELOW = 'matrix(1, 0, 0, 1, 0, 100)';

it.each([
  { direction: 'forward', entered: { opacity: '1' }, left: { opacity: '0' } },
  { direction: 'back', entered: { opacity: '1' }, left: { opacity: '1', transform: HIDDEN_BELOW } },
] as const)(
  'shows the entering page, and hides the other ($direction)',
  async ({ direction, entered, left }) => {
    const outlet = document.createElement('div');
    outlet.innerHTML = `
    <style>.ion-page-invisible { opacity: 0 }</style>
    <div style="height: 100px" class="ion-page-invisible"></div>
    <div style="height: 100px"></div>`;
    document.body.append(outlet);
    const [enteringEl, leavingEl] = outlet.querySelectorAll('div');

    await pageTransitionAnimation(outlet, { direction, enteringEl, leavingEl }).play({ sync: true });

    expect(getComputedStyle(enteringEl)).toMatchObject(entered);
    expect(enteringEl.getBoundingClientRect().top).toBe(outlet.getBoundingClientRect().top);
    expect(getComputedStyle(leavingEl)).toMatchObject(left);
  },
);
