import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import type {
  StudentVerificationLibrary,
  VerificationState,
} from '@app/core/platform/student-verification.port';
import type { Subscription, User } from '@app/core/records';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { SheerIdSignupComponent } from './sheerid-signup.component';

/**
 * The first document is of another kind and two use the student check, so the address shows that
 * the first fitting one wins, not the first in the list.
 */
const subscription: Subscription = {
  id: 11,
  label: 'U27',
  validIDDocuments: [
    { id: 1, name: 'Identity card', verificationMode: 'PICTURE' },
    { id: 2, name: 'University', verificationMode: 'SHEER_ID', externalProgramId: 'first' },
    { id: 3, name: 'Other university', verificationMode: 'SHEER_ID', externalProgramId: 'second' },
  ],
};

const setViewModel = vi.fn();
const loadInlineIframe = vi.fn<StudentVerificationLibrary['loadInlineIframe']>();
/**
 * Filled by the component through the frame's on method, under the name of each event. It is
 * replaced before each test, so waiting for a key can't succeed on a listener from the test
 * before.
 */
let listeners: Record<string, (state: VerificationState) => void>;

beforeEach(() => {
  listeners = {};
  setViewModel.mockReset();
  loadInlineIframe.mockReset().mockReturnValue({
    setViewModel,
    on: (event, listener) => (listeners[event] = listener),
  });
  // The library's script fetches its object from here.
  Object.assign(window, { libraryOfSpec: { loadInlineIframe } });
});
afterEach(() => {
  // The served script itself sets sheerId, so it has to be cleared as well. The last test relies
  // on its absence to show that a script did not run.
  for (const name of ['libraryOfSpec', 'sheerId']) Reflect.deleteProperty(window, name);
});

const LIBRARY = 'window.sheerId = window.libraryOfSpec';

/**
 * Builds the text that an integrity attribute expects: the name of the algorithm and the base64 of
 * the raw digest. The 48 bytes become a string of one character each, because btoa takes no byte
 * array, and come out as 64 characters.
 */
async function digestOf(content: string): Promise<string> {
  const digest = await crypto.subtle.digest('SHA-384', new TextEncoder().encode(content));
  return `sha384-${btoa(String.fromCharCode(...new Uint8Array(digest)))}`;
}

const serve = (content: string, type: string) => URL.createObjectURL(new Blob([content], { type }));

/**
 * The script served is the same in every test; only the digest announced for it follows from the
 * expected content. Any other text than LIBRARY makes the browser refuse the script.
 */
async function open({ locale, expected = LIBRARY }: { locale?: string; expected?: string } = {}) {
  const style = 'iframe { border: 0 }';
  const studentVerification = {
    url: 'https://students.example.test/check',
    script: { url: serve(LIBRARY, 'text/javascript'), integrity: await digestOf(expected) },
    styleSheet: { url: serve(style, 'text/css'), integrity: await digestOf(style) },
  };
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ config: { services: { studentVerification } } }),
      provideIonicAngular({ animated: false }),
    ],
  });
  const actions = recordActions();
  const fixture = TestBed.createComponent(SheerIdSignupComponent);
  const user: User = { id: 5, firstname: 'Anna', lastname: 'Berg', locale };
  // Both inputs are required and are read once the first render is done, so they are set before
  // the element joins the page.
  fixture.componentRef.setInput('subscription', subscription);
  fixture.componentRef.setInput('user', user);
  const outputs: string[] = [];
  fixture.componentInstance.qzSuccess.subscribe(() => outputs.push('success'));
  fixture.componentInstance.qzDismiss.subscribe(() => outputs.push('dismiss'));
  document.body.append(fixture.nativeElement as HTMLElement);
  return { fixture, actions, outputs, studentVerification };
}

/**
 * Looks the listener up at the time of the call. The component registers both listeners in one go,
 * so waiting for ON_VERIFICATION_READY is enough to call this one.
 */
const tell = (currentStep: string) => listeners['ON_VERIFICATION_STEP_CHANGE']({ currentStep });
const loading = page.getByLabelText('loading.labels.wait');

it.each([
  [undefined, 'en-US'],
  ['en', 'en-US'],
  ['de-DE', 'de'],
  ['fr', 'fr'],
])('checks the person in the first programme; the locale %s becomes %s', async (locale, expected) => {
  await open({ locale });
  await expect.poll(() => listeners).toHaveProperty('ON_VERIFICATION_READY');
  expect(loadInlineIframe.mock.calls[0][1]).toBe(
    `https://students.example.test/check/verify/first/?locale=${expected}&userId=5&subscriptionId=11&salesChannelKey=lk`,
  );
  expect(setViewModel).toHaveBeenCalledExactlyOnceWith({ firstName: 'Anna', lastName: 'Berg' });
  listeners['ON_VERIFICATION_READY']({ currentStep: 'form' });
  await expect.element(loading).not.toBeInTheDocument();
});

it('goes on six seconds after a success, once', async () => {
  const { actions, outputs } = await open();
  await expect.poll(() => listeners).toHaveProperty('ON_VERIFICATION_READY');
  // The clock is faked only now, since the polling above needs real time, but before the success,
  // which starts the six seconds.
  vi.useFakeTimers();
  tell('success');
  vi.advanceTimersByTime(5999);
  tell('success');
  expect([actions, outputs]).toEqual([[], []]);
  // This ends at 11999 ms, just when a second wait, begun by the success at 5999 ms, would be over
  // too. A single action shows that the repeated success started none.
  vi.advanceTimersByTime(6000);
  expect(actions).toEqual([SubscriptionActions.startPolling({ subscriptionId: 11, userId: 5 })]);
  expect(outputs).toEqual(['success']);
});

it.each([
  { result: 'success', follows: [SubscriptionActions.startPolling({ subscriptionId: 11, userId: 5 })] },
  { result: 'error', follows: [] },
])('leaves after $result with what has come of it', async ({ result, follows }) => {
  const { fixture, actions } = await open();
  await expect.poll(() => listeners).toHaveProperty('ON_VERIFICATION_READY');
  vi.useFakeTimers();
  tell(result);
  // Leaving ends the wait at once. The 6000 ms that follow show that the timer does not add a
  // second action.
  fixture.destroy();
  vi.advanceTimersByTime(6000);
  expect(actions).toEqual(follows);
});

it('lets people give up for as long as the check has failed', async () => {
  const { outputs } = await open();
  await expect.poll(() => listeners).toHaveProperty('ON_VERIFICATION_READY');
  const cancel = page.getByRole('button', { name: 'button.cancel' });
  tell('error');
  await cancel.click();
  expect(outputs).toEqual(['dismiss']);
  // A step that is no result clears the failure, and the button goes with it.
  tell('form');
  await expect.element(cancel).not.toBeInTheDocument();
});

it('runs no library but the expected one, and can be tried again', async () => {
  const { studentVerification } = await open({ expected: 'another library' });
  await expect.element(page.getByText('network-error.message')).toBeVisible();
  expect(window).not.toHaveProperty('sheerId');

  // The digest now fits the script that was served all along, so the retry gets through to a frame
  // with listeners.
  studentVerification.script.integrity = await digestOf(LIBRARY);
  await page.getByRole('button', { name: 'OK' }).click();
  await page.getByRole('button', { name: 'button.retry' }).click();
  await expect.poll(() => listeners).toHaveProperty('ON_VERIFICATION_READY');
});
