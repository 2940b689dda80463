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

export const enterPage = (page: ComponentFixture<unknown>) =>
  tell(page, ['ionViewWillEnter', 'ionViewDidEnter']);
export const leavePage = (page: ComponentFixture<unknown>) =>
  tell(page, ['ionViewWillLeave', 'ionViewDidLeave']);
