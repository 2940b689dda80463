import { Component, computed, ElementRef, inject } from '@angular/core';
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
import type { MessageListName } from '@app/store/messages/message-lists';
import { messageLists } from '@app/store/messages/message-lists';
import { fetchUnlessLoaded } from '../fetch-inbox';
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
  private readonly routerOutlet = inject(IonRouterOutlet, { optional: true });
  private readonly routerService = inject(RouterService);
  private readonly navController = inject(NavController);
  private readonly systemBrowser = inject(SystemBrowserPort);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  protected readonly INBOX = INBOX;
  protected readonly type: MessageListName =
    this.router.currentNavigation()?.extras.state?.['type'] === 'messages' ? 'messages' : 'recommendations';
  private readonly list = messageLists[this.type];
  private readonly messageId = Number(inject(ActivatedRoute).snapshot.paramMap.get('messageId'));

  protected readonly message = this.store.selectSignal(this.list.selectOne(this.messageId));
  private readonly state = this.store.selectSignal(this.list.selectState);
  private readonly fetchState = injectFetchState(
    this.list.actions.fetch,
    this.list.actions.fetchSuccess,
    this.list.actions.fetchError,
  );
  /** Why there is no message to show. */
  protected readonly lack = computed((): ContentState => {
    if (this.fetchState() === 'failed') return 'failed';
    return this.state().loaded ? 'empty' : 'loading';
  });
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
  private hasLeft = false;

  constructor() {
    addIcons({ trashOutline });
    fetchUnlessLoaded(this.list);
  }

  protected fetch(): void {
    this.store.dispatch(this.list.actions.refresh());
  }

  protected archive(): void {
    const message = this.message();
    // A second tap would leave another page.
    if (!message || this.hasLeft) return;
    this.hasLeft = true;
    this.routerService.goBack(this.routerOutlet, INBOX);
    this.store.dispatch(this.list.actions.archive({ messageId: message.id, archived: true }));
  }

  /** The parameter comes from outside. It can name a page of the app or one of the web, and nothing else. */
  protected follow({ messageActionType, stringParameter = '' }: MessageAction): void {
    if (messageActionType === EMessageActionType.Extlink) {
      void this.systemBrowser.open(stringParameter);
    } else {
      const route = this.router.parseUrl(stringParameter.replace(/^\/*/, '/'));
      void this.navController.navigateForward(route);
    }
  }
}
