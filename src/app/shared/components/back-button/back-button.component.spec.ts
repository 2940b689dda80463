/*
 * Checks where a press of the back button leads and which icon it shows. Each case is a table row
 * passed to one render helper, which puts recording stubs in the place of the modal controller,
 * the navigation controller and the router outlet. RouterService isn't replaced, so the routed
 * cases pass through the real one, and the order of the recorded calls counts.
 */
import { TestBed } from '@angular/core/testing';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { describe, expect, it } from 'vitest';
import { ModalController } from '@app/core/overlays/modal-controller';
import { RUNTIME } from '@app/core/platform/runtime';
import { waitFor } from '@testing/wait';
import { BackButtonComponent } from './back-button.component';

async function render({ platform = 'ios', canGoBack = false, inputs = {} }) {
  const calls: string[] = [];
  // Logs string arguments and drops the others, so an outlet or an absent animation leaves no
  // trace: setDirection called with 'back' reads "direction back", and an emit without a value
  // reads "qzClick".
  const call =
    (name: string) =>
    (...args: unknown[]) =>
      void calls.push([name, ...args.filter((arg) => typeof arg === 'string')].join(' '));

  TestBed.configureTestingModule({
    providers: [
      provideTranslateService({ lang: 'de' }),
      { provide: RUNTIME, useValue: { isNative: true, platform, isTablet: false } },
      { provide: ModalController, useValue: { dismiss: call('dismiss modal') } },
      {
        provide: NavController,
        useValue: { setDirection: call('direction'), navigateBack: call('navigate back to') },
      },
      { provide: IonRouterOutlet, useValue: { canGoBack: () => canGoBack, pop: call('pop') } },
    ],
  });
  // Set before the component is created, so that the icon's label is there at the first render.
  TestBed.inject(TranslateService).setTranslation('de', { button: { back: 'Zurück' } });
  const fixture = TestBed.createComponent(BackButtonComponent);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  fixture.componentInstance.qzClick.subscribe(call('qzClick'));
  await fixture.whenStable();
  return { element: fixture.nativeElement as HTMLElement, calls };
}

describe('BackButtonComponent', () => {
  // The rows follow the order in which goBack decides. The first gives customBack and isModal
  // together and expects the event alone; the last takes the default address away, so with no page
  // to go back to nothing may happen.
  it.each([
    { inputs: { customBack: '', isModal: true }, canGoBack: true, expected: ['qzClick'] },
    { inputs: { isModal: true }, canGoBack: true, expected: ['dismiss modal'] },
    { inputs: { defaultHref: 'app/user' }, canGoBack: true, expected: ['direction back', 'pop'] },
    { inputs: {}, canGoBack: false, expected: ['navigate back to app/home'] },
    { inputs: { defaultHref: 'app/user' }, canGoBack: false, expected: ['navigate back to app/user'] },
    { inputs: { defaultHref: null }, canGoBack: false, expected: [] },
  ])('with $inputs and pages to go back to: $canGoBack, does $expected', async (row) => {
    const { element, calls } = await render(row);

    element.querySelector('ion-button')!.click();

    expect(calls).toEqual(row.expected);
  });

  it.each([
    { platform: 'ios', inputs: {}, icon: 'chevron-back' },
    { platform: 'android', inputs: {}, icon: 'arrow-back-sharp' },
    { platform: 'ios', inputs: { iconName: 'close-outline' }, icon: 'close-outline' },
  ])('shows $icon on $platform with $inputs', async ({ icon, ...row }) => {
    const { element } = await render(row);
    const shown = element.querySelector('ion-icon')!;

    await waitFor(() => expect(shown.icon).toBe(icon));
    expect(shown.ariaLabel).toBe('Zurück');
  });
});
