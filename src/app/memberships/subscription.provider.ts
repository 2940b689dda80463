import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import { map } from 'rxjs';
import { LoginService } from '@app/account/login.service';
import { Api, refuseWithout, UPLOAD_TIMEOUT_MS } from '@app/core/http/api';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectText } from '@app/core/overlays/inject-text';
import type {
  IsoDate,
  Performance,
  Subscription,
  SubscriptionId,
  SubscriptionOption,
  SubscriptionOptionsState,
  SubscriptionRequest,
  SubscriptionView,
  UserId,
  UserSubscription,
} from '@app/core/records';
import { isRenewable, SpecialSubscription, subscriptionViewModel } from '@app/core/records';
import type { MembershipMap } from './find-active-subscription';
import { findActiveSubscription, isActive, mayBookEarly, toMembershipMap } from './find-active-subscription';
import { signUpRoute } from './sign-up-route';

interface Renewability {
  subscription?: UserSubscription;
  isRenewable: boolean;
}

/** Lists and maps of memberships alike. */
interface Memberships {
  values(): Iterable<UserSubscription>;
}

/** The back end's calls about memberships, and what the screens ask about them. */
@Injectable({ providedIn: 'root' })
export class SubscriptionProvider {
  private readonly api = inject(Api);
  private readonly alerts = inject(AlertService);
  private readonly loginService = inject(LoginService);
  private readonly navController = inject(NavController);
  private readonly text = injectText();

  /** The memberships that the edition offers. */
  fetchSubcriptions$(): Observable<Subscription[]> {
    return this.get$('client');
  }

  /** The signed-in customer's own memberships. */
  fetchMySubscriptions$(): Observable<UserSubscription[]> {
    return this.get$('my');
  }

  /**
   * Asks for a membership, often with photos. The answer tells how it stands now; one without a membership says that the
   * request has arrived all the same.
   */
  addSubscriptionMembership$(
    request: Omit<SubscriptionRequest, 'channelKey'>,
  ): Observable<UserSubscription | null> {
    const body: SubscriptionRequest = { ...request, channelKey: this.api.channel };
    const options = { type: 'subscription', empty: null, timeout: UPLOAD_TIMEOUT_MS } as const;
    return this.api
      .post<UserSubscription | null>('/subscriptions', body, options)
      .pipe(map((subscription) => (subscription?.id ? subscription : null)));
  }

  checkSubscriptionMembershipStatus$({
    subscriptionId,
    userId,
  }: {
    subscriptionId: SubscriptionId;
    userId: UserId;
  }): Observable<SubscriptionView> {
    return this.api
      .get<UserSubscription>(`/subscriptions/${subscriptionId}`, {
        params: { userId, channel: this.api.channel },
      })
      .pipe(refuseWithout('id'), map(subscriptionViewModel));
  }

  /** Whether somebody holds all required memberships, or at least one of them. */
  checkSubscriptions({
    requiredSubscriptions,
    subscriptions,
    relation = 'AND',
  }: {
    requiredSubscriptions?: readonly SubscriptionOption[];
    subscriptions?: readonly UserSubscription[];
    relation?: 'AND' | 'OR';
  }): { userHasRequiredSubscriptions: boolean } {
    const memberships = toMembershipMap(subscriptions);
    const isHeld = ({ id }: SubscriptionOption) => isActive(id, memberships);
    const required = requiredSubscriptions ?? [];
    const userHasRequiredSubscriptions =
      !required.length || (relation === 'OR' ? required.some(isHeld) : required.every(isHeld));
    return { userHasRequiredSubscriptions };
  }

  isRenewable(subscription?: UserSubscription): Renewability {
    return { subscription, isRenewable: isRenewable(subscription?.subscriptionMembership) };
  }

  /** Looks for the membership among the customer's own: other records don't say how the customer stands to it. */
  isRenewableSubscriptionMinimal(
    subscriptions: readonly UserSubscription[],
    { id }: Pick<Subscription, 'id'>,
  ): Renewability {
    return this.isRenewable(subscriptions.find((subscription) => subscription.id === id));
  }

  /** The first of the subscriptions that the customer holds. */
  userHasOneOfTheRequiredSubscriptions(
    requiredSubscriptions?: readonly SubscriptionOption[],
    memberships?: MembershipMap,
  ): SubscriptionOption | undefined {
    return findActiveSubscription(requiredSubscriptions, memberships);
  }

  /** Whether the customer holds a membership whose presale has begun. */
  checkExclusivePresaleRights(
    specialPresaleStarts?: Record<SubscriptionId, IsoDate>,
    specialPresaleStartSubscriptions?: readonly SubscriptionOption[],
    memberships?: MembershipMap,
  ): boolean {
    return mayBookEarly(specialPresaleStarts, specialPresaleStartSubscriptions, memberships);
  }

  /** Some promotions are for members only, and so is the alert that waits for them. */
  checkIfUserHasPromotionAlertSubscription(
    { promotionAlerts }: Pick<Performance, 'promotionAlerts'>,
    memberships?: MembershipMap,
  ): boolean {
    const ids = promotionAlerts?.[0]?.requiredSubscriptionIds ?? [];
    return ids.some((id) => isActive(id, memberships));
  }

  someSubscriptionStateHasChanged(previous: Memberships = [], current: Memberships = []): boolean {
    const stateOf = (subscription?: UserSubscription) =>
      subscription?.subscriptionMembership?.subscriptionState;
    const [before, now] = [[...previous.values()], [...current.values()]];
    const memberships = toMembershipMap(now);
    return (
      before.length !== now.length ||
      before.some((subscription) => stateOf(subscription) !== stateOf(memberships.get(subscription.id)))
    );
  }

  /** Where the way to a membership begins, without the tab in front. */
  getSignUpRoute(subscription: SubscriptionOption): (string | number)[] {
    return signUpRoute(subscription);
  }

  /** Lets the callback go on with the membership once the customer has signed in. */
  async loginWithModal<S>({
    callback,
    subscription,
    legacy,
  }: {
    callback?: (chosen: { subscription?: S; legacy?: boolean }) => void;
    subscription?: S;
    legacy?: boolean;
  }): Promise<void> {
    if (await this.loginService.loginWithModal()) callback?.({ subscription, legacy });
  }

  async showAlreadyActiveAndNotRenewableAlert({
    subscription,
    callback,
  }: {
    subscription: UserSubscription;
    callback: () => void;
  }): Promise<void> {
    const { displayDateInZone } = await import('@app/core/records/helpers/dates');
    const { validUntil } = subscription.subscriptionMembership ?? {};
    await this.alerts.show({
      header: 'subscription.signup.renew.header',
      // One without an end says nothing of it.
      subHeader:
        validUntil &&
        this.text('subscription.signup.renew.subHeader', {
          validUntil: displayDateInZone({ date: validUntil, format: 'DDD' }),
        }),
      buttons: [{ text: 'Ok', handler: () => callback() }],
    });
  }

  /** Lets the customer choose which of the memberships to get. */
  showSubscriptionOptions({
    requiredSubscriptionOptions: subscriptionOptions,
    legacy,
  }: {
    requiredSubscriptionOptions: SubscriptionOption[];
    legacy?: boolean;
  }): void {
    const specialType = SpecialSubscription.RequiredSubscription;
    const state: SubscriptionOptionsState = { subscriptionOptions, specialType, legacy };
    void this.navController.navigateForward('/subscription-options', { state });
  }

  private get$<T>(list: 'client' | 'my'): Observable<T[]> {
    return this.api.get<T[]>(`/subscriptions/${list}`, { withChannel: true, empty: [] });
  }
}
