/*
 * Shows one message, found by the id in the route, and lets the user archive it or follow its
 * buttons. The route does not say which list holds the message, so the page looks in both and
 * derives from the hit which list's actions to dispatch. While the message is missing, an effect
 * asks both lists to refresh, and their combined fetch states explain what is shown instead.
 * Opened from anywhere but the inbox, the page also marks the message as read, once.
 */
import { Component, computed, effect, ElementRef, inject, untracked } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { trashOutline } from 'ionicons/icons';
import { filter, take } from 'rxjs';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';
import type { MessageAction } from '@app/core/records';
import { EMessageActionType } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { injectFetchState } from '@app/shared/components/content-state/fetch-state';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { CookiesSelectors } from '@app/store/cookies/cookies.selectors';
import type { MessageListName } from '@app/store/messages/message-lists';
import { messageLists } from '@app/store/messages/message-lists';
import { MessageEventsListComponent } from '../message-events-list/message-events-list.component';

type Fill = 'clear' | 'outline' | 'solid';

const INBOX = '/app/home/messages';

@Component({
  selector: 'qz-message-details',
  imports: [
    ContentStateComponent,
    DynamicHeaderDirective,
    IonButton,
    IonContent,
    IonHeader,
    IonIcon,
    MessageEventsListComponent,
    SafeHtmlPipe,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './message-details.page.html',
  styleUrl: './message-details.page.css',
})
export class MessageDetailsPage {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  /**
   * Optional, since the page can also stand in a plain Angular outlet, as it does in its spec.
   */
  private readonly routerOutlet = inject(IonRouterOutlet, { optional: true });
  private readonly routerService = inject(RouterService);
  private readonly navController = inject(NavController);
  private readonly systemBrowser = inject(SystemBrowserPort);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  protected readonly INBOX = INBOX;
  /**
   * Read once, when the page is created, and both selectors below are bound to it. Another id
   * therefore needs a new instance of the page.
   */
  private readonly messageId = Number(inject(ActivatedRoute).snapshot.paramMap.get('messageId'));
  private readonly notice = this.store.selectSignal(messageLists.messages.selectOne(this.messageId));
  private readonly recommendation = this.store.selectSignal(
    messageLists.recommendations.selectOne(this.messageId),
  );

  /**
   * If both lists held this id, the one from messages would win. The type below must decide in the
   * same way, or actions would go to the list that is not shown.
   */
  protected readonly message = computed(() => this.notice() ?? this.recommendation());
  /** The list that the message is in: a link or a push message names only its id. */
  protected readonly type = computed((): MessageListName => (this.notice() ? 'messages' : 'recommendations'));
  private readonly fetchStates = Object.values(messageLists).map(
    ({ actions: { fetch, fetchSuccess, fetchError } }) => injectFetchState(fetch, fetchSuccess, fetchError),
  );
  /** Why there is no message to show. */
  protected readonly lack = computed((): ContentState => {
    // Loading goes before failed, and failed before empty. With one list failed and the other
    // still loading the result is 'loading'; once the second comes back without the message it is
    // 'failed'. Only when neither loads nor has failed is the message known to be absent.
    const states = this.fetchStates.map((state) => state());
    return (['loading', 'failed'] as const).find((state) => states.includes(state)) ?? 'empty';
  });
  /**
   * Keeps only the two kinds of action that follow() can carry out. It treats whatever is not an
   * external link as a route, so a further kind let through here needs a branch there.
   */
  protected readonly buttons = computed(() =>
    (this.message()?.buttons ?? [])
      .filter(({ messageAction: { messageActionType: type } }) =>
        ([EMessageActionType.Deeplink, EMessageActionType.Extlink] as string[]).includes(type),
      )
      .map(({ label, color, buttonStyle, messageAction }) => ({
        label,
        color: color?.toLowerCase(),
        fill: buttonStyle?.toLowerCase() as Fill | undefined,
        messageAction,
      })),
  );
  /**
   * Set by the first archive() and never reset, as the page is on its way out from then on.
   */
  private hasLeft = false;

  constructor() {
    addIcons({ trashOutline });
    const isInSession = this.store.selectSignal(CookiesSelectors.cookiesInitialized);
    // Polling may not have brought it yet.
    effect(() => {
      // The effect depends on the session and the message alone: untracked keeps signals that are
      // read during the dispatch from triggering it again. It runs anew when the session starts or
      // the message changes.
      if (isInSession() && !this.message()) untracked(() => this.fetch());
    });
    // The inbox marks what is opened there as read.
    if (!this.router.currentNavigation()?.extras.state?.['type']) {
      // Waits for the message if it has yet to be fetched. Marking it as read may change it in the
      // store, and take(1) keeps that from dispatching again.
      toObservable(this.message)
        .pipe(filter(Boolean), take(1))
        .subscribe(({ id }) =>
          this.store.dispatch(messageLists[this.type()].actions.open({ messageId: id, clicked: true })),
        );
    }
  }

  /**
   * Refreshes both lists, since the id alone does not tell which one has the message. Serves the
   * effect above as well as a retry.
   */
  protected fetch(): void {
    Object.values(messageLists).forEach(({ actions }) => this.store.dispatch(actions.refresh()));
  }

  protected archive(): void {
    const message = this.message();
    // A second tap would leave another page.
    if (!message || this.hasLeft) return;
    // Set before anything else happens, so that a second tap already finds it.
    this.hasLeft = true;
    this.routerService.goBack(this.routerOutlet, INBOX);
    this.store.dispatch(messageLists[this.type()].actions.archive({ messageId: message.id, archived: true }));
  }

  /** The parameter comes from outside. It can name a page of the app or one of the web, and nothing else. */
  protected follow({ messageActionType, stringParameter = '' }: MessageAction): void {
    if (messageActionType === EMessageActionType.Extlink) {
      // Handed over as it is, to open outside the app.
      void this.systemBrowser.open(stringParameter);
    } else {
      // Puts exactly one slash in front, so the text is read as a path and not as a host:
      // 'performances/901' becomes '/performances/901', and '//evil.example' becomes
      // '/evil.example', an ordinary path of the app. Parsing it here also keeps a query such as
      // '?promotionId=3' apart from the path. A missing parameter leads to '/'.
      const route = this.router.parseUrl(stringParameter.replace(/^\/*/, '/'));
      void this.navController.navigateForward(route);
    }
  }
}
