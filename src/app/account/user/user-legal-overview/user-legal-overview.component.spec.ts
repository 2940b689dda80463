/*
 * Tests when the support row is offered and what it opens. The helper renders the component with a
 * given support desk and returns the help row or undefined, so it serves the tests for a missing
 * row as well as those that tap it.
 */
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import type { SupportDeskConfig } from '@app/core/config/saleschannel-config';
import { AuthActions } from '@app/store/auth/auth.actions';
import type { ModalActions } from '@app/store/overlays/modal.actions';
import { provideTestApp } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { ZendeskSupportFormComponent } from '../../zendesk-support-form/zendesk-support-form.component';
import { UserLegalOverviewComponent } from './user-legal-overview.component';

async function open(ZENDESK?: SupportDeskConfig) {
  TestBed.configureTestingModule({
    providers: [provideTestApp({ config: { ZENDESK } })],
  });
  const fixture = TestBed.createComponent(UserLegalOverviewComponent);
  await fixture.whenStable();
  const rows = [...(fixture.nativeElement as HTMLElement).querySelectorAll<HTMLElement>('ion-item[button]')];
  // The row is recognised by its translation key, which the test app shows in place of a text.
  return rows.find(({ textContent }) => textContent.includes('user.moreinfo.need-help'));
}

// The rows lack the whole configuration, then the subdomain, then the right form; hasSupport needs
// both of the latter.
it.each<SupportDeskConfig | undefined>([
  undefined,
  { forms: ['general-request'] },
  { forms: ['report-rating'], SUBDOMAIN: 'desk' },
])('offers no help with the support desk %o', async (desk) => {
  expect(await open(desk)).toBeUndefined();
});

it.each([
  { authenticated: false, hiddenFields: [] },
  { authenticated: true, hiddenFields: ['name', 'email'] },
])(
  'asks for a name unless somebody is signed in: $authenticated',
  async ({ authenticated, hiddenFields }) => {
    const help = await open({ forms: ['general-request'], SUBDOMAIN: 'desk' });
    const store = TestBed.inject(Store);
    // The user is stored after rendering, so the test also shows that the hidden fields are worked
    // out at the tap. It has to happen before dispatch is replaced, or the action wouldn't reach
    // the store.
    store.dispatch(AuthActions.persistLogin({ user: { id: 2, authenticated } }));
    const dispatch = vi.spyOn(store, 'dispatch').mockReturnValue(undefined as never);
    help?.click();
    // The form is imported on demand, so the action comes some time after the tap.
    await waitUntil(() => dispatch.mock.lastCall);
    const [{ options }] = dispatch.mock.lastCall as unknown as [ReturnType<typeof ModalActions.create>];
    expect(options).toEqual({
      component: ZendeskSupportFormComponent,
      componentProps: { hiddenFields, supportFormType: 'general-request' },
    });
  },
);
