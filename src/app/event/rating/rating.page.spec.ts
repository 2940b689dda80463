/*
 * Opens the rating page in a modal and uses it as a visitor or member would, with the real rating
 * and permission effects behind it and a back end answered by hand. `open` signs the user in if
 * there is one, presents the modal and answers its first request; `nextCall` then picks up the
 * requests that follow. The order of these calls matters, since a request has to be answered
 * before the page can show its result. Buttons and texts are mostly found by their translation
 * keys.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it } from 'vitest';
import { page } from 'vitest/browser';
import { LoginService } from '@app/account/login.service';
import { PermissionsEffects } from '@app/community/permissions.effects';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { ModalController } from '@app/core/overlays/modal-controller';
import { DevicePort } from '@app/core/platform/device.port';
import type { Rating, RatingList, User } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { showToast, ToastActions } from '@app/store/overlays/toast.actions';
import { RatingActions } from '@app/store/ratings/rating.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { ZendeskActions } from '@app/store/user/zendesk.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { RatingEffects } from '../rating.effects';
import { RatingPage } from './rating.page';

const FAILED = { status: 500, statusText: 'failed' };
const mia: User = { id: 1, authenticated: true, emailAddressConfirmed: true, email: 'mia@example.test' };
const mine: Rating = { id: 11, eventId: 5, rating: 3, userId: 1, firstName: 'mia' };
/**
 * The comment has markup in it, to show that it appears as plain text. The author is not the
 * member who signs in.
 */
const rude: Rating = {
  id: 12,
  eventId: 5,
  rating: 1,
  userId: 2,
  firstName: 'tom',
  comment: '<b>Boo</b>',
  ratingDate: '2030-05-03T17:30:00Z',
};

describe('RatingPage', () => {
  const toast = (text: string) => showToast(`performance.rating.toast.${text}`, { duration: 2000 });
  let store: Store;
  let actions: Action[];

  // The loading overlay shows nothing here, but its `dismiss` must return a promise, because the
  // effects hold back an answer until it resolves. `useSetInputAPI` lets Ionic hand
  // `componentProps` to signal inputs. The login stub signs in at once in place of showing a login
  // modal.
  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          config: {
            ZENDESK: {
              forms: ['report-rating'],
              SUBDOMAIN: 'lk',
              ADDITIONAL_INFORMATION_TICKET_FIELD_ID: '1',
            },
          },
          lang: 'de',
          effects: [RatingEffects, PermissionsEffects],
        }),
        provideIonicAngular({ animated: false, useSetInputAPI: true }),
        provideRouter([]),
        { provide: LoginService, useValue: { loginWithModal: () => signIn() } },
        {
          provide: LoadingProvider,
          useValue: { present: () => undefined, dismiss: () => Promise.resolve() },
        },
        { provide: DevicePort, useValue: { getInfo: () => Promise.resolve({}) } },
      ],
    });
    store = TestBed.inject<Store>(Store);
    actions = recordActions();
  });

  // The promise of true is for the login stub, whose callers wait for an outcome.
  const signIn = (user = mia) => {
    store.dispatch(AuthActions.persistLogin({ user }));
    return Promise.resolve(true);
  };
  const nextCall = async (path: string) => {
    const backend = TestBed.inject(HttpTestingController);
    // A newer request for the ratings takes the place of an older one.
    return waitUntil(() =>
      backend.match(({ url }) => url.endsWith(path)).find(({ cancelled }) => !cancelled),
    );
  };
  /** As the event page opens it. */
  async function open(answer: RatingList | null, user?: User) {
    // Signing in comes before the modal is created, so that the page's first request is already
    // made for this user.
    if (user) void signIn(user);
    const modal = await TestBed.inject(ModalController).create({
      component: RatingPage,
      componentProps: { eventId: 5, isModal: true },
    });
    await modal.present();
    // Null stands for a failure: it is sent with status 500.
    (await nextCall('/rating')).flush(answer, answer ? {} : FAILED);
  }
  const buttons = () =>
    [...document.querySelectorAll('qz-rating-item ion-button')].map(({ textContent }) => textContent.trim());
  const button = (name: string) => page.getByRole('button', { name });
  // Both clicks happen in one go, before the page can close, disable or redraw anything, so the
  // code behind the button has to cope with the second one.
  const tapTwice = (name: string) => {
    const element = button(name).element() as HTMLElement;
    element.click();
    element.click();
  };
  const toasts = () => actions.filter(({ type }) => type === ToastActions.create.type);

  // The member is user 1: the other person's rating comes first in the list and offers the report,
  // and the member's own offers editing and removing.
  it.each([
    { who: 'a visitor', user: undefined, offered: [], dates: 0 },
    { who: 'a member', user: mia, offered: ['button.report', 'button.edit', 'button.remove'], dates: 2 },
  ])('offers $who $offered', async ({ user, offered, dates }) => {
    await open({ ratings: [rude, mine], addingAllowed: false }, user);
    await expect.element(page.getByText('<b>Boo</b>')).toBeVisible();
    // The name is stored as `tom` and shown with a capital.
    await expect.element(page.getByRole('heading', { name: 'Tom' })).toBeVisible();
    expect(buttons()).toEqual(offered);
    expect(document.querySelectorAll('time')).toHaveLength(dates);
    // The answer does not allow adding, so neither of them may write a rating.
    expect(button('performance.rating.write').elements()).toEqual([]);
  });

  it('tells a new member what they have written, whatever comes for the visitor', async () => {
    await open({ ratings: [rude], addingAllowed: true });
    await expect.element(button('performance.rating.write')).toBeVisible();

    // Leaves a request open that was made for the visitor, to see what becomes of it after the
    // login.
    store.dispatch(RatingActions.fetch({ eventId: 5 }));
    const forVisitor = await nextCall('/rating');
    await signIn();
    store.dispatch(AuthActions.resetAfterAuth());
    // An answer for the visitor would say that adding is allowed, so it must not arrive after the
    // one for the member.
    expect(forVisitor.cancelled).toBe(true);
    const answer = { ratings: [rude, mine], addingAllowed: false };
    (await nextCall('/rating')).flush(answer);
    await expect.poll(buttons).toContain('button.edit');
    expect(button('performance.rating.write').elements()).toEqual([]);
  });

  it('says that nobody has rated the event only when it knows', async () => {
    // The first request fails, which brings up the button to try again.
    await open(null);
    await button('button.retry').click();
    const retried = await nextCall('/rating');
    // Those of other events come and fail meanwhile.
    store.dispatch(RatingActions.fetchSuccess({ eventId: 6, ratingResponse: { addingAllowed: true } }));
    store.dispatch(RatingActions.fetchError({ eventId: 7 }));
    // Renders what the two actions may have changed. Without it, the missing error text would
    // prove nothing.
    TestBed.tick();
    expect(page.getByText('loading.failed').elements()).toEqual([]);
    // An empty list for this event is what makes the page say that there are no ratings.
    retried.flush({ ratings: [], addingAllowed: true });
    await expect.element(page.getByText('performance.rating.noratings')).toBeVisible();
    await expect.element(button('performance.rating.write')).toBeVisible();
  });

  it('opens one form, which keeps what it could not save, and closes only itself', async () => {
    await open({ ratings: [], addingAllowed: true });
    await expect.element(button('performance.rating.write')).toBeVisible();
    tapTwice('performance.rating.write');
    await page.getByRole('radio').nth(3).click();
    await page.getByRole('textbox').fill('Bravo');
    // Two taps have opened a single form.
    expect(document.querySelectorAll('qz-page-rating-form')).toHaveLength(1);

    tapTwice('performance.rating.form.send');
    (await nextCall('/rating')).flush(null, FAILED);
    // After the failed post the list is asked whether the rating was stored all the same. It is
    // empty, so the failure stands.
    (await nextCall('/rating')).flush({ ratings: [], addingAllowed: true });
    // One toast for two taps on the button.
    await expect.poll(toasts).toEqual([toast('error')]);

    // Forgets the first toast, so that the later comparison sees just the second attempt.
    actions.length = 0;
    tapTwice('performance.rating.form.send');
    const call = await nextCall('/rating');
    // Nothing was entered again, so stars and comment come from the form that stayed open. The
    // locale is the language given to the test app.
    expect(call.request.body).toMatchObject({ eventId: 5, rating: 4, comment: 'Bravo', locale: 'de' });
    call.flush({ ...mine, rating: 4 });
    // The list is fetched once more after the change and now holds the new rating, which brings
    // the buttons for the member's own rating.
    (await nextCall('/rating')).flush({ ratings: [{ ...mine, rating: 4 }], addingAllowed: false });
    await expect.poll(buttons).toEqual(['button.edit', 'button.remove']);
    expect(toasts()).toEqual([toast('success')]);
    // The form was a second modal on top of the page. The one that remains is the page itself,
    // which must not close with it.
    await expect.poll(() => document.querySelectorAll('ion-modal')).toHaveLength(1);
  });

  it('reports a rating to the support desk, and then blocks its author', async () => {
    await open({ ratings: [rude], addingAllowed: false }, mia);
    await expect.element(button('button.report')).toBeVisible();
    tapTwice('button.report');
    await page.getByRole('textbox').fill('Rude');
    await button('support-form.report-rating.button.send').click();
    await expect.poll(() => actions.at(-1)).toMatchObject({ type: ZendeskActions.sendTicket.type });
    const { data } = actions.at(-1) as ReturnType<typeof ZendeskActions.sendTicket>;
    // The lines begin with translation keys, and removing their common prefix leaves the short
    // field names.
    const report = data.request.custom_fields[0].value.replaceAll('performance.rating.report.data.', '');
    // The rating has no title, which is reported as a dash. Of the date just the year is checked,
    // so its format stays open.
    expect(report.split('\n')).toEqual([
      'title: –',
      'comment: <b>Boo</b>',
      'rating: 1',
      expect.stringMatching(/^ratingDate: .*2030/),
      'eventId: 5',
      'userId: 2',
    ]);

    // Closes the report form as if the ticket had been sent, since no answer from the support desk
    // is played here.
    await TestBed.inject(ModalController).dismiss({ success: true });
    // The 2 in the path is the author's user id, not the id of the rating, which is 12.
    (await nextCall('/permission/2/block')).flush('');
    // After the block the list is fetched again, and without the author's rating no button is
    // left.
    (await nextCall('/rating')).flush({ ratings: [], addingAllowed: false });
    await expect.poll(buttons).toEqual([]);
  });

  it('has reporters confirm their e-mail address first', async () => {
    await open({ ratings: [rude], addingAllowed: false }, { ...mia, emailAddressConfirmed: false });
    await button('button.report').click();
    await button('auth.register.send-verification-mail').click();
    await expect.poll(() => actions.at(-1)).toEqual(ProfileActions.sendVerificationMail());
    // The one modal is the rating page, so no report form has opened on top of it.
    expect(document.querySelectorAll('ion-modal')).toHaveLength(1);
  });
});
