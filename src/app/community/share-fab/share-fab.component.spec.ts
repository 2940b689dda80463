/*
 * Clicks through the buttons of the opened list and compares what reaches the sharing service. The
 * configuration lists no targets, yet five calls are expected, each with the event, the template
 * and the link from the stubbed provider.
 */
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import type { EventItem } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { provideTestApp } from '@testing/app';
import { BranchProvider } from '../branch.provider';
import { SocialSharingService } from '../social-sharing.service';
import { ShareFabComponent } from './share-fab.component';

it('offers all targets, whatever the edition lists', async () => {
  const branchUniversalObject = {};
  const createBranchUniversalObjectFromEvent = () => Promise.resolve(branchUniversalObject);
  const share = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ config: { APP_CONFIG: { shareTargets: [] } } }),
      { provide: BranchProvider, useValue: { createBranchUniversalObjectFromEvent } },
      { provide: SocialSharingService, useValue: { share } },
    ],
  });
  // Comes before the component is created, so that it starts with a user in the store.
  TestBed.inject<Store>(Store).dispatch(AuthActions.persistLogin({ user: { id: 7 } }));
  const eventItem = { id: 5, selectedPerformance: { id: '51' } } as EventItem;
  const fixture = TestBed.createComponent(ShareFabComponent);
  // A required input throws when it is read unset, so it is given before the first rendering.
  fixture.componentRef.setInput('eventItem', eventItem);
  fixture.componentRef.setInput('templateType', 'LOTTERY');
  // Lets the stub's promise settle, so the link is there before the clicks.
  await fixture.whenStable();

  const element = fixture.nativeElement as HTMLElement;
  for (const button of element.querySelectorAll<HTMLElement>('ion-fab-list ion-fab-button')) button.click();
  // Follows the order of `SHARE_TARGETS`; the final undefined is the share sheet, whose entry has
  // no target.
  expect(share.mock.calls).toEqual(
    ['instagram-stories', 'facebook-stories', 'twitter', 'whatsapp', undefined].map((target) => [
      { eventItem, target, templateType: 'LOTTERY', branchUniversalObject },
    ]),
  );
});
