import type { Type } from '@angular/core';
import {
  booleanAttribute,
  Component,
  computed,
  inject,
  input,
  inputBinding,
  output,
  outputBinding,
  reflectComponentType,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { defer, delayWhen, from, map, merge, of, retry, switchMap, tap, timer } from 'rxjs';
import type { ContentItemConfig } from '@app/core/config/saleschannel-config';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { NetworkPort } from '@app/core/platform/network.port';
import type { ActionType, ContentItemTypes, QueryItem } from '@app/core/records';
import type { DateTime } from '@app/core/records/date-time';
import { filterNotNull } from '@app/core/streams';
import { DynamicComponentDirective } from '@app/shared/directives/dynamic-component.directive';
import { DrawingQueue } from '../drawing-queue';
import type { CardSize, ContentItem } from './component-config';
import { getCardSize, getComponentConfig } from './component-config';
import { CONTENT_ITEM_COMPONENTS } from './content-item-components';

const RETRY_MS = 5000;

/** Shows any item of a content list as the card that the edition has chosen for it. */
@Component({
  selector: 'qz-content-item',
  imports: [DynamicComponentDirective],
  template: `<ng-container qzDynamicComponent />`,
  styles: `
    /* As high as its neighbours, where a row or a grid stretches it. */
    :host {
      display: block;
      height: 100%;
    }

    /* Keeps the place of a card whose code is still on its way. */
    :host(.loading) {
      width: var(--width);
    }

    :host(.loading)::before {
      display: block;
      height: var(--height);
      padding-bottom: var(--ratio);
      content: '';
    }
  `,
  host: {
    '[class.loading]': 'isLoading()',
    '[style.--ratio]': 'size().ratio',
    '[style.--width]': 'size().width',
    '[style.--height]': 'size().height',
  },
})
export class ContentItemComponent {
  /** The action type of the row's tile, which tells what the row's items are. */
  readonly actionType = input<ActionType>();
  readonly contentItemType = input<ContentItemTypes>();
  /** Missing while the list is still loading. */
  readonly item = input<ContentItem>();
  readonly items = input<readonly ContentItem[]>();
  readonly categoryGroup = input<QueryItem>();
  readonly inSlider = input(false, { transform: booleanAttribute });
  readonly inList = input(false, { transform: booleanAttribute });
  /** The parent takes care of taps. */
  readonly customRoute = input(false, { transform: booleanAttribute });
  readonly overrideConfig = input<ContentItemConfig>();
  readonly now = input<DateTime>();

  readonly qzClick = output<ContentItem>();

  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly config = computed(
    () =>
      this.overrideConfig() ??
      getComponentConfig(this.saleschannelConfig().APP_CONFIG.pages.dynamicContentPage, {
        actionType: this.actionType(),
        contentItemType: this.contentItemType(),
        item: this.item(),
      }),
  );
  protected readonly size = computed((): CardSize => {
    const config = this.config();
    return config
      ? getCardSize(config, this.item(), { inSlider: this.inSlider(), inList: this.inList() })
      : {};
  });
  protected readonly isLoading = signal(true);
  private readonly dynamicComponent = viewChild.required(DynamicComponentDirective);

  constructor() {
    const { backOnline$ } = inject(NetworkPort);
    const { turn$ } = inject(DrawingQueue);
    // Editors may give a tile another design, and the simulator another configuration: the card is then replaced.
    toObservable(this.config)
      .pipe(
        tap(() => this.dynamicComponent().viewContainerRef.clear()),
        filterNotNull(),
        switchMap((config) =>
          defer(() => {
            const card = CONTENT_ITEM_COMPONENTS[config.name]?.();
            const card$ = card instanceof Promise ? from(card) : of(card);
            // A card in a row waits for its turn, if the edition gives its height: otherwise the page would shift.
            return this.inSlider() && config.height ? card$.pipe(delayWhen(() => turn$)) : card$;
          }).pipe(
            // When the card's code can't be downloaded, its place stays empty until a later try succeeds.
            retry({ delay: () => merge(backOnline$, timer(RETRY_MS)) }),
            map((card) => ({ config, card })),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe(({ config, card }) => {
        this.isLoading.set(false);
        if (card) this.renderComponent(card, config);
      });
  }

  /** Sets only the inputs that the card declares. */
  private renderComponent(card: Type<unknown>, config: ContentItemConfig): void {
    const values: Record<string, () => unknown> = {
      config: () => config,
      item: this.item,
      items: this.items,
      categoryGroup: this.categoryGroup,
      customRoute: this.customRoute,
      now: this.now,
    };
    const { inputs, outputs } = reflectComponentType(card)!;
    this.dynamicComponent().viewContainerRef.createComponent(card, {
      bindings: [
        ...inputs
          .filter(({ templateName }) => values[templateName])
          .map(({ templateName }) => inputBinding(templateName, values[templateName])),
        ...outputs
          .filter(({ templateName }) => templateName === 'qzClick')
          .map(() => outputBinding<ContentItem>('qzClick', (item) => this.qzClick.emit(item))),
      ],
    });
  }
}
