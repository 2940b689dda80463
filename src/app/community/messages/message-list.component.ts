/*
 * Shows one list of messages in virtual rows that can be opened, archived, refreshed by pulling
 * and continued by scrolling. The rows come from the store, and a separate signal, set by the
 * actions that pass, tells why there are none. Gestures dispatch actions and, where Ionic shows a
 * spinner, wait for the answering action to end it. The subscriptions are made once in ngOnInit
 * for the list named at that time, so the name has to stay the same for the life of the component.
 */
import type { OnInit } from '@angular/core';
import {
  afterNextRender,
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  signal,
  viewChild,
  viewChildren,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import type { InfiniteScrollCustomEvent, RefresherCustomEvent } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOption } from '@ionic/angular/ion-item-option';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { NavController } from '@ionic/angular/nav-controller';
import { Actions, ofType } from '@ngrx/effects';
import type { ActionCreator } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { injectVirtualizer } from '@tanstack/angular-virtual';
import { addIcons } from 'ionicons';
import { checkmarkDoneOutline, trashOutline } from 'ionicons/icons';
import { map, merge } from 'rxjs';
import { measureRow, observeVisibleOffset, observeVisibleRect } from '@app/catalogue/calendar-list/measuring';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import type { IsoDate, MessageId } from '@app/core/records';
import { DateTime } from '@app/core/records/date-time';
import { firstInTime } from '@app/core/streams';
import { injectClock } from '@app/core/streams/clock';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { injectRead } from '@app/store/inject-read';
import type { MessageListName } from '@app/store/messages/message-lists';
import { messageLists } from '@app/store/messages/message-lists';

/** In pixels. The style sheet has the same. Large text may need more. */
const ROW_HEIGHT = 100;

/** One of the two lists of the inbox. */
@Component({
  selector: 'qz-message-list',
  imports: [
    ContentStateComponent,
    ImageComponent,
    IonContent,
    IonIcon,
    IonInfiniteScroll,
    IonInfiniteScrollContent,
    IonItem,
    IonItemOption,
    IonItemOptions,
    IonItemSliding,
    IonRefresher,
    IonRefresherContent,
    SafeHtmlPipe,
    TranslatePipe,
  ],
  templateUrl: './message-list.component.html',
  styleUrl: './message-list.component.css',
})
export class MessageListComponent implements OnInit {
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly actions$ = inject(Actions);
  private readonly destroyRef = inject(DestroyRef);
  private readonly navController = inject(NavController);
  private readonly route = inject(ActivatedRoute);
  private readonly clock = injectClock();

  readonly name = input.required<MessageListName>();

  private readonly list = computed(() => messageLists[this.name()]);
  /**
   * Spread into an array, because the virtualizer asks for rows by their index.
   */
  protected readonly messages = computed(() => [
    ...this.store.selectSignal(this.list().selectListed)().values(),
  ]);
  /** Why there are no messages to show. Polling an empty list doesn't turn it into a loading one. */
  protected readonly lack = signal<ContentState>('loading');

  private readonly content = viewChild.required(IonContent);
  /**
   * Undefined until the content has been rendered. The virtualizer has nothing to scroll before
   * that.
   */
  private readonly scroller = signal<HTMLElement | undefined>(undefined);
  /**
   * Read as ElementRef, since a reference on a component would give its instance, and measuring
   * needs the element.
   */
  private readonly rowElements = viewChildren<string, ElementRef<HTMLElement>>('sliding', {
    read: ElementRef,
  });
  /**
   * The function reads signals, so the virtualizer gets new options whenever the messages or the
   * scroll element change.
   */
  protected readonly rows = injectVirtualizer<HTMLElement, HTMLElement>(() => {
    const messages = this.messages();
    return {
      scrollElement: this.scroller(),
      count: messages.length,
      // Heights are remembered by key. With the id a measured height stays with its message when
      // newer ones are put before it or one is archived; an index would pass it on to a neighbour.
      getItemKey: (index) => messages[index].id,
      // Stands in until a row has been measured. Afterwards a row measured at 140 px counts as
      // 140, and one measured at 0 still counts as 100.
      estimateSize: () => ROW_HEIGHT,
      overscan: 10,
      // Nothing has a height before the page is shown.
      measureElement: (...row) => Math.max(ROW_HEIGHT, measureRow(...row)),
      observeElementOffset: observeVisibleOffset,
      observeElementRect: observeVisibleRect,
    };
  });

  constructor() {
    addIcons({ checkmarkDoneOutline, trashOutline });
    // Runs again when rows are added or removed while scrolling, and hands the elements to the
    // virtualizer, which can't find new ones by itself.
    afterRenderEffect(() =>
      this.rowElements().forEach(({ nativeElement }) => this.rows.measureElement(nativeElement)),
    );
    // Ionic gives the scroll element through a promise, and the view query has a result only after
    // rendering.
    afterNextRender(async () => this.scroller.set(await this.content().getScrollElement()));
  }

  /**
   * The name is an input and not yet set in the constructor, so whatever depends on the list
   * starts here.
   */
  ngOnInit(): void {
    const { actions, selectState } = this.list();
    // The list may have been loaded before this component existed. No answer needs to follow in
    // that case, and the spinner would stay.
    if (this.read(selectState).loaded) this.lack.set('empty');
    // The latest of these actions decides. A plain fetch is not among them, so an empty list keeps
    // its note while it is polled, and a restart brings the spinner back.
    merge(
      this.actions$.pipe(
        // The last message may have been archived on its own page, before the list was drawn.
        ofType(actions.fetchSuccess, actions.archiveSuccess),
        map(() => 'empty' as const),
      ),
      this.actions$.pipe(
        ofType(actions.fetchError),
        map(() => 'failed' as const),
      ),
      this.actions$.pipe(
        ofType(actions.restartPolling),
        map(() => 'loading' as const),
      ),
    )
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((state) => this.lack.set(state));
    // Actions arrive here after the reducers, so fillScreen counts the rows without the archived
    // one.
    this.actions$
      .pipe(ofType(actions.archiveSuccess), takeUntilDestroyed(this.destroyRef))
      .subscribe(() => this.fillScreen());
  }

  /** For example "3 days ago". Null in the first minute, as the clocks of the phone and the back end may differ. */
  protected timeSince(dateSent: IsoDate): string | null {
    // The date carries no zone of its own, as in 2024-05-01T10:00:00, and would otherwise be taken
    // for local time.
    const sent = DateTime.fromISO(dateSent, { zone: 'utc' });
    const now = this.clock();
    // A message sent 30 seconds ago gives null, and so does one that lies in the future because
    // the phone is slow. The time comes from a signal, so the text moves on while the list is
    // open.
    return sent > now.minus({ minutes: 1 }) ? null : sent.toRelative({ base: now });
  }

  /**
   * Passes the name of the list along in the navigation state. The dispatch doesn't wait for the
   * navigation, and the effect leaves out messages that are read already.
   */
  protected open(messageId: MessageId): void {
    void this.navController.navigateForward([messageId], {
      relativeTo: this.route,
      state: { type: this.name() },
    });
    this.store.dispatch(this.list().actions.open({ messageId, clicked: true }));
  }

  /**
   * Closes the row right away, without waiting for the answer. A message that couldn't be archived
   * stays in the list.
   */
  protected archive(messageId: MessageId, row?: IonItemSliding): void {
    this.store.dispatch(this.list().actions.archive({ messageId, archived: true }));
    void row?.close();
  }

  /**
   * Sets the spinner itself, because refresh is none of the actions that change this state.
   */
  protected retry(): void {
    this.lack.set('loading');
    this.store.dispatch(this.list().actions.refresh());
  }

  protected async refresh({ target }: RefresherCustomEvent): Promise<void> {
    const { refresh, fetchSuccess, fetchError, countNewSuccess, countNewError } = this.list().actions;
    // Listens before dispatching, so that no answer can slip by. A refresh leads to a fetch and a
    // count, and the spinner stays until both have been answered, be it with an error.
    const answers = Promise.all([
      this.next(fetchSuccess, fetchError),
      this.next(countNewSuccess, countNewError),
    ]);
    this.store.dispatch(refresh());
    await answers;
    await target.complete();
  }

  protected async loadMore({ target }: InfiniteScrollCustomEvent): Promise<void> {
    const { loadMore, fetchSuccess, fetchError } = this.list().actions;
    // Subscribed before the dispatch for the same reason as in refresh.
    const answer = this.next(fetchSuccess, fetchError);
    this.store.dispatch(loadMore());
    await answer;
    await target.complete();
  }

  /** With a few rows left nobody can scroll to the end of the list, which brings the next page. */
  private fillScreen(): void {
    const { actions, selectFetchedAll } = this.list();
    // Rows count with their least height. In a window of 800 px, 7 rows make 700 and bring another
    // page, while 8 make 800 and don't.
    if (!this.read(selectFetchedAll) && this.messages().length * ROW_HEIGHT < innerHeight) {
      this.store.dispatch(actions.loadMore());
    }
  }

  /**
   * Callers pass the error action too, so a failure also ends the wait. The limit is needed
   * because a sign-in drops an answer without any action.
   */
  private next(...answers: ActionCreator[]): Promise<unknown> {
    const answer$ = this.actions$.pipe(ofType(...answers));
    return firstInTime(answer$, { owner: this.destroyRef, limit: ANSWER_TIMEOUT_MS });
  }
}
