import { Component, input, output } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, Subject } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import type { ContentItemConfig } from '@app/core/config/saleschannel-config';
import { NetworkPort } from '@app/core/platform/network.port';
import type { EventItem } from '@app/core/records';
import { provideTestConfig } from '@testing/saleschannel-config';
import { waitFor, waitUntil } from '@testing/wait';
import { CONTENT_ITEM_COMPONENTS } from './content-item-components';
import { ContentItemComponent } from './content-item.component';

const tosca = { id: 12, basicEventInfo: { name: 'Tosca' } } as EventItem;

/** Knows no `items` and no `now`. */
@Component({
  selector: 'qz-card',
  template: `<button (click)="qzClick.emit(item()!)">{{ item()?.basicEventInfo?.name }}</button>`,
  styles: ':host { display: block; width: var(--width); height: var(--height); }',
})
class CardComponent {
  readonly config = input.required<ContentItemConfig>();
  readonly item = input<EventItem>();
  readonly customRoute = input(false);
  readonly qzClick = output<EventItem>();
}

@Component({
  imports: [ContentItemComponent],
  template: `<qz-content-item
    actionType="EVENTACTION"
    customRoute
    inSlider
    [item]="tosca"
    [items]="[tosca]"
    (qzClick)="opened = $event"
  />`,
})
class RowComponent {
  readonly tosca = tosca;
  opened?: unknown;
}

describe('ContentItemComponent', () => {
  const { EventItemTextInside } = CONTENT_ITEM_COMPONENTS;
  const backOnline$ = new Subject<void>();
  let code$: Subject<typeof CardComponent>;

  beforeEach(() => {
    code$ = new Subject();
    CONTENT_ITEM_COMPONENTS.EventItemTextInside = () => firstValueFrom(code$);
  });
  afterEach(() => {
    CONTENT_ITEM_COMPONENTS.EventItemTextInside = EventItemTextInside;
  });

  async function showRow(name: ContentItemConfig['name']) {
    const event = { name, width: 220, height: 372 };
    const pages = { dynamicContentPage: { contentItems: { event } } };
    TestBed.configureTestingModule({
      providers: [
        { provide: NetworkPort, useValue: { backOnline$ } },
        provideTestConfig({
          APP_CONFIG: { pages },
        }),
      ],
    });
    const fixture = TestBed.createComponent(RowComponent);
    await fixture.whenStable();
    const host = (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('qz-content-item')!;
    return { row: fixture.componentInstance, host, size: () => [host.offsetWidth, host.offsetHeight] };
  }

  it('keeps the place of a card until it is there, and hands on its taps', async () => {
    const { row, host, size } = await showRow('EventItemTextInside');
    expect(size()).toEqual([220, 372]);

    code$.next(CardComponent);
    const button = await waitUntil(() => host.querySelector('button'));
    await waitFor(() => expect(button.innerText).toBe('Tosca'));
    expect(host.offsetHeight).toBe(372);

    button.click();
    expect(row.opened).toBe(tosca);
  });

  it('fetches a card whose code was lost on the way once the network is back', async () => {
    const { host, size } = await showRow('EventItemTextInside');
    code$.error(new TypeError('Failed to fetch dynamically imported module'));
    code$ = new Subject();
    await waitUntil(() => backOnline$.observed);
    expect(size()).toEqual([220, 372]);

    backOnline$.next();
    code$.next(CardComponent);
    await waitFor(() => expect(host.innerText).toBe('Tosca'));
  });

  it('leaves no gap for a card that does not exist', async () => {
    const { size } = await showRow('EventItemTextOver');
    await waitFor(() => expect(size()[1]).toBe(0));
  });
});
