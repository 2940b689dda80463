/*
 * Checks the legal text component in its two roles, as a page and as a modal. `open` creates it
 * with a given route and inputs, and `receive` plays the store's answers to it. The route decides
 * the role: it is a page if the route names the component itself.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { describe, expect, it, vi } from 'vitest';
import { ModalController } from '@app/core/overlays/modal-controller';
import { SaleschannelActions } from '@app/store/saleschannel/saleschannel.actions';
import { provideTestApp } from '@testing/app';
import { LegalTextComponent } from './legal-text.component';

const PRIVACY = { legalTextType: 'PRIVACY_POLICY' } as const;
const TERMS = { legalTextType: 'TERMS_AND_CONDITIONS' } as const;

async function open(route: object, inputs: object = {}) {
  const dismiss = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideTestApp(),
      { provide: ModalController, useValue: { dismiss } },
      { provide: ActivatedRoute, useValue: route },
    ],
  });
  const store = TestBed.inject<Store>(Store);
  // The spy lets the actions through to the store. It has to be in place before the component is
  // created, or the fetch in `ngOnInit` would go unnoticed.
  const dispatch = vi.spyOn(store, 'dispatch');
  const fixture = TestBed.createComponent(LegalTextComponent);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  return {
    element,
    dismiss,
    lastAction: () => dispatch.mock.lastCall?.[0],
    receive: async (action: Action) => {
      store.dispatch(action);
      await fixture.whenStable();
    },
  };
}

describe('LegalTextComponent', () => {
  it('is a page with the text that its address names', async () => {
    // Route data and input name different texts on purpose. The privacy policy of the route has to
    // win.
    const page = await open({ component: LegalTextComponent, snapshot: { data: PRIVACY } }, TERMS);

    expect(page.lastAction()).toEqual(SaleschannelActions.fetchLegalText(PRIVACY));
    expect(page.element.querySelector('qz-back-button')).not.toBeNull();
    expect(page.element.querySelector('[name=close]')).toBeNull();

    await page.receive(
      SaleschannelActions.fetchLegalTextSuccess({ ...PRIVACY, legalText: { legalText: '<b>Data</b>' } }),
    );
    // The text is inserted as HTML, so its tags become elements.
    expect(page.element.querySelector('section b')?.textContent).toBe('Data');
    expect(page.element.querySelector('ion-spinner')).toBeNull();

    await page.receive(
      SaleschannelActions.fetchLegalTextSuccess({ ...PRIVACY, legalText: { legalText: '' } }),
    );
    expect(page.element.querySelector('[role=status]')?.textContent).toBe('loading.empty');
  });

  it('is a modal that asks again after a failure', async () => {
    const modal = await open({ component: null, snapshot: { data: {} } }, PRIVACY);
    expect(modal.element.querySelector('qz-back-button')).toBeNull();
    expect(modal.element.querySelector('ion-spinner')).not.toBeNull();

    // Both texts share one part of the store. A failure of the terms must not show up in a modal
    // that waits for the privacy policy.
    await modal.receive(SaleschannelActions.fetchLegalTextError(TERMS));
    expect(modal.element.querySelector('[role=alert]')).toBeNull();
    await modal.receive(SaleschannelActions.fetchLegalTextError(PRIVACY));
    expect(modal.element.querySelector('ion-spinner')).toBeNull();

    modal.element.querySelector<HTMLElement>('qz-content-state ion-button')!.click();
    // The last action before the tap was the error that `receive` dispatched, so a fetch in this
    // place can only come from the button.
    expect(modal.lastAction()).toEqual(SaleschannelActions.fetchLegalText(PRIVACY));

    modal.element.querySelector<HTMLElement>('ion-header ion-button')!.click();
    expect(modal.dismiss).toHaveBeenCalledOnce();
  });
});
