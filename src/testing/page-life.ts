import type { ComponentFixture } from '@angular/core/testing';

type Page = Partial<
  Record<'ionViewWillEnter' | 'ionViewDidEnter' | 'ionViewWillLeave' | 'ionViewDidLeave', () => void>
>;

/** Tells a page what Ionic tells it when it appears or goes: on its element first, then in its methods. */
function tell({ nativeElement, componentInstance }: ComponentFixture<unknown>, events: (keyof Page)[]): void {
  for (const event of events) {
    (nativeElement as HTMLElement).dispatchEvent(new CustomEvent(event));
    (componentInstance as Page)[event]?.();
  }
}

export function enterPage(page: ComponentFixture<unknown>): void {
  hide(page, false);
  tell(page, ['ionViewWillEnter', 'ionViewDidEnter']);
}

export function leavePage(page: ComponentFixture<unknown>): void {
  tell(page, ['ionViewWillLeave', 'ionViewDidLeave']);
  hide(page, true);
}

/** As Ionic hides the pages below the one on top. */
const hide = ({ nativeElement }: ComponentFixture<unknown>, isHidden: boolean) =>
  (nativeElement as HTMLElement).classList.toggle('ion-page-hidden', isHidden);

type Press = (next: () => void) => unknown;

/** Presses the phone's back button. As Ionic does, it asks who has the highest priority, and the next one if told so. */
export function pressBack(): void {
  const held: [priority: number, press: Press][] = [];
  const register = (...entry: (typeof held)[0]) => held.push(entry);
  document.dispatchEvent(new CustomEvent('ionBackButton', { detail: { register } }));
  held.sort(([one], [other]) => one - other);
  const next = () => void held.pop()?.[1](next);
  next();
}
