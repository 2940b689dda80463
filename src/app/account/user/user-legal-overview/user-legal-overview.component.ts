/*
 * Connects the rows of the help section with the overlays they open. The FAQ and the support form
 * are handed to openModal as functions that import their component when called, while the legal
 * texts go through a service. Signals from the configuration and the store decide whether support
 * is offered and which fields its form hides.
 */
import { Component, computed, inject } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { arrowForwardCircleOutline } from 'ionicons/icons';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { LegalTextType, ZendeskSupportFormType } from '@app/core/records';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { injectOpenModal } from '@app/store/overlays/open-modal';
import { LegalTextService } from '../../legal-text/legal-text.service';

/** The help section of the user tab: FAQ, legal texts and the support form. */
@Component({
  selector: 'qz-user-legal-overview',
  imports: [IonItem, IonLabel, IonList, TranslatePipe],
  templateUrl: './user-legal-overview.component.html',
})
export class UserLegalOverviewComponent {
  private readonly store = inject(Store);
  private readonly openModal = injectOpenModal();
  private readonly legalTextService = inject(LegalTextService);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly user = this.store.selectSignal(AuthSelectors.selectUser);

  /**
   * Without a ZENDESK section the empty object leaves both values undefined, which gives false.
   * The subdomain 'desk' with the form 'general-request' gives true, the same subdomain with only
   * 'report-rating' gives false.
   */
  protected readonly hasSupport = computed(() => {
    const { forms, SUBDOMAIN } = this.saleschannelConfig().ZENDESK ?? {};
    return !!SUBDOMAIN && !!forms?.includes(ZendeskSupportFormType.GeneralRequest);
  });

  constructor() {
    addIcons({ arrowForwardCircleOutline });
  }

  protected openFaq(): Promise<void> {
    // The import sits inside the function, so the FAQ is loaded when openModal calls it and not
    // along with this component.
    return this.openModal(async () => ({
      component: (await import('../../faq/faq.component')).FaqComponent,
    }));
  }

  protected openAgb(): void {
    // The result of open is discarded, so the handler doesn't wait for the text.
    void this.legalTextService.open(LegalTextType.TERMS_AND_CONDITIONS);
  }

  protected openDs(): void {
    void this.legalTextService.open(LegalTextType.PRIVACY_POLICY);
  }

  /** The form asks only visitors for a name and an address. */
  protected openZendeskForm(): Promise<void> {
    // The user is read inside the function, so the fields follow the sign-in state at the time of
    // opening. A missing user is treated like a visitor, and nothing is hidden.
    return this.openModal(async () => ({
      component: (await import('../../zendesk-support-form/zendesk-support-form.component'))
        .ZendeskSupportFormComponent,
      componentProps: {
        hiddenFields: this.user()?.authenticated ? ['name', 'email'] : [],
        supportFormType: ZendeskSupportFormType.GeneralRequest,
      },
    }));
  }
}
