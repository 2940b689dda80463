/*
 * Turns the wish for an alert into the request that the back end should store, or into undefined
 * when nothing is to change. Control runs through fixed stages: consent, the event and date from
 * the store, the alerts already set, a proposal of dates, and finally the checkboxes. The proposal
 * also carries what the checkboxes can't show, so that the answer can keep it. The choice itself
 * is returned to the caller and not sent from here, while freshly loaded alerts go to the store on
 * the way.
 */
import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import { catchError, firstValueFrom, map, of, timeout } from 'rxjs';
import { EventService } from '@app/catalogue/event.service';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { AlertService } from '@app/core/overlays/alert.service';
import { answerOf } from '@app/core/overlays/answer-of';
import { injectText } from '@app/core/overlays/inject-text';
import { ModalController } from '@app/core/overlays/modal-controller';
import { injectWhileLoading } from '@app/core/overlays/while-loading';
import type {
  EventId,
  EventItem,
  Performance,
  PerformanceAlert,
  PerformanceAlertRequest,
  PerformanceId,
} from '@app/core/records';
import { PerformanceAlertType, singlePerformanceQuery } from '@app/core/records';
import { injectStillHere } from '@app/core/routing/still-here';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { PerformanceSelectors } from '@app/store/event-items/performance.selectors';
import { injectRead } from '@app/store/inject-read';
import { PerformanceAlertSelectors } from '@app/store/performance-alert/performance-alert.selectors';
import { PerformanceAlertsActions } from '@app/store/performance-alert/performance-alerts.actions';
import { UserSelectors } from '@app/store/user/user.selectors';
import type { AlertProposal } from './alert-proposal';
import { proposeAlert } from './alert-proposal';
import { hasAlertConsent } from './performance-alert-privacy-modal/has-alert-consent';
import { PerformanceAlertPrivacyModalComponent } from './performance-alert-privacy-modal/performance-alert-privacy-modal.component';
import { PerformanceAlertProvider } from './performance-alert.provider';

/** Lets the user choose the dates of an event that they want to hear about. */
@Injectable({ providedIn: 'root' })
export class PerformanceAlertDialog {
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly text = injectText();
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly eventService = inject(EventService);
  private readonly performanceAlertProvider = inject(PerformanceAlertProvider);
  private readonly whileLoading = injectWhileLoading();
  private readonly alerts = inject(AlertService);
  private readonly modalController = inject(ModalController);
  private readonly rememberPage = injectStillHere();
  private readonly privacySettings = this.store.selectSignal(UserSelectors.selectPrivacySettings);

  /** Undefined when the user would rather leave everything as it is. */
  async chooseAlert(
    eventId: EventId,
    performanceId: PerformanceId,
    tagLabel?: string,
  ): Promise<PerformanceAlertRequest | undefined> {
    // The settings are a signal read on each call, so a consent given since the last one is seen
    // without the modal. After the modal its answer decides, and the settings aren't read again.
    if (!hasAlertConsent(this.privacySettings()) && !(await this.askForConsent())) return undefined;

    const eventItem = this.read(EventItemsSelectors.selectEventItem(eventId));
    const performance = this.read(PerformanceSelectors.selectPerformance(eventId, performanceId));
    if (!eventItem || !performance) return undefined;

    // The page is remembered before the wait and compared after it. Without this, the checkboxes
    // could open on top of a page that the user has moved on to while the alerts were loading.
    const isStillHere = this.rememberPage();
    const proposal = await this.whileLoading(this.propose(eventItem, performance, tagLabel));
    if (!isStillHere()) return undefined;
    const choice = await this.askForDates(proposal);
    // An undefined choice is passed on as it is. Otherwise the type and the label come from the
    // proposal, since the checkboxes answer only which dates are meant.
    return (
      choice && {
        ...choice,
        promotionTagLabel: proposal.promotionTagLabel,
        alertType: proposal.alertType,
        salesChannelKey: this.saleschannelConfig().SALESCHANNEL,
      }
    );
  }

  private async askForConsent(): Promise<boolean> {
    const modal = await this.modalController.create({
      component: PerformanceAlertPrivacyModalComponent,
      cssClass: 'full-screen-modal',
    });
    const { data } = await answerOf<{ canContinue: boolean }>(modal);
    // A modal closed without data counts as a refusal.
    return data?.canContinue ?? false;
  }

  /** A list of events may not name all dates that have an alert, so the event itself is asked for them. */
  private async propose(
    eventItem: EventItem,
    performance: Performance,
    tagLabel?: string,
  ): Promise<AlertProposal> {
    const eventId = eventItem.id;
    const alerts = await this.loadAlerts(eventId);
    const known = proposeAlert(eventItem, performance, alerts, tagLabel);
    // The event is fetched only if the alerts name dates that this event doesn't list, or stand
    // for all dates. In the other cases the checkboxes already show everything there is to keep.
    if (!known.unnamed.length && !known.hasAllDates) return known;
    const { SALESCHANNEL: saleschannel } = this.saleschannelConfig();
    const query = singlePerformanceQuery({ eventId, performanceId: performance.id, saleschannel });
    // A failed or late answer falls back to the first proposal, whose unnamed dates and all-dates
    // mark are still set. The final choice then keeps them, so an alert isn't lost because its
    // date couldn't be shown.
    return firstValueFrom(
      this.eventService.fetchPerformance$(query).pipe(
        timeout(ANSWER_TIMEOUT_MS),
        map((event) => ({
          ...proposeAlert(event, performance, alerts, tagLabel),
          // What it doesn't name either is over.
          unnamed: [],
          hasAllDates: false,
        })),
        catchError(() => of(known)),
      ),
    );
  }

  /**
   * Asks for the event's alerts, as the user's choice replaces them and one may have been set on another device
   * meanwhile. If the back end can't be asked, the known ones have to do.
   */
  private async loadAlerts(eventId: EventId): Promise<PerformanceAlert[]> {
    try {
      const performanceAlert = await firstValueFrom(
        this.performanceAlertProvider.fetchPerformanceAlertsEvent$(eventId),
      );
      // This happens before the user has chosen anything, so the store has the loaded alerts even
      // if the dialog is cancelled or the page has been left.
      this.store.dispatch(
        PerformanceAlertsActions.fetchPerformanceAlertEventSuccess({ eventId, performanceAlert }),
      );
      return performanceAlert;
    } catch (error) {
      // Without known alerts the error goes on to the caller: a choice made on a wrongly empty
      // list would replace alerts that the user never saw.
      const known = this.read(PerformanceAlertSelectors.selectPerformanceAlertsForEvent(eventId));
      if (known) return known;
      throw error;
    }
  }

  private async askForDates({
    alertType,
    promotionTagLabel,
    dates,
    unnamed,
    hasAllDates,
  }: AlertProposal): Promise<Pick<PerformanceAlertRequest, 'performanceIds' | 'anyPerformance'> | undefined> {
    const text = (key: string) =>
      this.text(`performance.performance-alerts.alert.${key}`, {
        promotionLabel: promotionTagLabel,
      });
    const inputs = dates.map(({ id, label, checked }) => ({
      type: 'checkbox' as const,
      value: id,
      label,
      checked,
    }));

    const alert = await this.alerts.show({
      cssClass: 'toggle-performance-alerts',
      header: text(alertType === PerformanceAlertType.PromoAvailable ? 'promotionHeader' : 'seatHeader'),
      message: text('message'),
      inputs,
      buttons: [
        {
          text: text('toggleSelection'),
          cssClass: 'toggle-selection-button',
          // One tap ticks all boxes unless all are ticked already. With two dates and one chosen,
          // 1 < 2 ticks both; with both chosen, 2 < 2 is false and clears them. Returning false
          // keeps the alert open.
          handler: (chosen: PerformanceId[] = []) => {
            const checked = chosen.length < inputs.length;
            alert.inputs = inputs.map((input) => ({ ...input, checked }));
            return false;
          },
        },
        { text: text('allDates'), cssClass: 'all-dates-button', role: 'all' },
        { text: this.text('button.cancel'), role: 'cancel' },
        { text: 'OK', role: 'confirm' },
      ],
    });

    const { role, data } = await alert.onDidDismiss<{ values?: PerformanceId[] }>();
    if (role === 'all') return { anyPerformance: true };
    if (role !== 'confirm') return undefined;
    const chosen = (data?.values ?? []).map(Number);
    // An alert for all dates stays one only while every box is ticked; clearing one turns it into
    // a list. Otherwise the unnamed dates are added to the chosen ones: '2' ticked and 9 unnamed
    // give [2, 9].
    return hasAllDates && chosen.length === dates.length
      ? { anyPerformance: true }
      : { anyPerformance: false, performanceIds: [...chosen, ...unnamed] };
  }
}
