/*
 * Puts two hearts into linked cards, taps them with synthetic clicks and plays the back end by
 * dispatching its answers. lit() reads which hearts are filled, toasts() which messages were asked
 * for. The tests cover the time between a tap and its answer, double taps, and lists that change
 * below the finger. tap() and answer() wait until the view has settled, whereas tapAt() doesn't,
 * so that two taps can follow each other at once.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it } from 'vitest';
import type { EventItem } from '@app/core/records';
import { EventsActions } from '@app/store/event-items/events.actions';
import { FavouritesActions } from '@app/store/favourites/favourites.actions';
import { ToastActions } from '@app/store/overlays/toast.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { FavouriteButtonComponent } from './favourite-button.component';

/**
 * The casts leave out what the button doesn't read: it needs the id and the favourite mark.
 */
const tosca = { id: 1 } as EventItem;
const fidelio = { id: 2, favorised: true } as EventItem;

/**
 * Tracking by index keeps a button at its place and hands it another event when the list changes,
 * which several tests rely on. The link around it records a tap that gets through in opened.
 */
@Component({
  imports: [FavouriteButtonComponent],
  template: `
    @for (event of events(); track $index) {
      <a href="#" (click)="opened.set(event)"><qz-favourite-button [eventItem]="event" /></a>
    }
  `,
})
class CardsComponent {
  readonly events = signal([tosca, fidelio]);
  readonly opened = signal<EventItem | undefined>(undefined);
}

describe('FavouriteButtonComponent', () => {
  let page: CardsComponent;
  let actions: Action[];
  let settle: () => Promise<unknown>;
  let hearts: HTMLElement[];

  const lit = () => hearts.map((heart) => heart.querySelector('ion-icon')?.name === 'heart');
  const toasts = () =>
    actions
      .filter((action) => action.type === ToastActions.create.type)
      .map((action) => (action as ReturnType<typeof ToastActions.create>).options.message);

  async function answer(...answers: Action[]): Promise<void> {
    answers.forEach((action) => TestBed.inject<Store>(Store).dispatch(action));
    await settle();
  }

  // The index sets the height of the tap: tap(0, 1) clicks at 0 and 100, two different places,
  // while tap(0, 0) hits the same place twice.
  async function tap(...indexes: number[]): Promise<void> {
    indexes.forEach((index) => tapAt(index, index * 100));
    await settle();
  }

  // The click has to bubble, or it could never reach the link and the check that the card doesn't
  // notice it would prove nothing.
  function tapAt(index: number, clientY: number): void {
    hearts[index].dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, clientY }));
  }

  beforeEach(async () => {
    TestBed.configureTestingModule({ providers: [provideTestApp()] });
    actions = recordActions();
    const fixture = TestBed.createComponent(CardsComponent);
    page = fixture.componentInstance;
    settle = () => fixture.whenStable();
    await settle();
    // Looked up once. The elements stay valid when a test sets other events, because the lists
    // keep their length of two and are tracked by index.
    hearts = [...(fixture.nativeElement as HTMLElement).querySelectorAll('ion-button')];
  });

  it('answers the finger at once, and says once what became of it', async () => {
    await tap(0);
    expect(lit()).toEqual([true, true]);
    expect(actions.at(-1)).toEqual(EventsActions.addFavourite({ eventItem: tosca }));
    expect(page.opened()).toBeUndefined();

    await answer(EventsActions.addFavouriteSuccess({ eventItem: tosca }));
    // The button waits for one outcome of its own tap, an addition. This later removal brings
    // neither a second toast nor a change of the heart.
    await answer(EventsActions.removeFavouriteSuccess({ eventItem: tosca }));
    expect(toasts()).toEqual(['performance.toast.favourites.add']);
    expect(lit()).toEqual([true, true]);
  });

  it('tells the answers to two quick taps apart', async () => {
    await tap(0, 1);
    expect(lit()).toEqual([true, false]);

    // The answers come in the reverse order of the taps and are told apart by the event's id.
    // Fidelio's heart is lit again, since its removal failed.
    await answer(EventsActions.removeFavouriteError({ eventItem: fidelio }));
    expect(lit()).toEqual([true, true]);
    await answer(EventsActions.addFavouriteSuccess({ eventItem: tosca }));
    expect(lit()).toEqual([true, true]);
    expect(toasts()).toEqual(['performance.toast.favourites.error', 'performance.toast.favourites.add']);
  });

  it('hears of a heart on another page, though its own list keeps a copy of the event', async () => {
    // The events in the list stay as they are. The heart changes because the button prefers the
    // store's entry for the id to its own input.
    await answer(FavouritesActions.selectFavourite({ eventItem: tosca }));
    expect(lit()).toEqual([true, true]);
    await answer(FavouritesActions.deselectFavourite({ eventItem: fidelio }));
    expect(lit()).toEqual([true, false]);
  });

  it('takes a double tap for one, and goes back when that fails', async () => {
    await tap(0, 0);
    expect(lit()).toEqual([true, true]);
    expect(actions.at(-1)).toEqual(EventsActions.addFavourite({ eventItem: tosca }));

    await answer(EventsActions.addFavouriteError({ eventItem: tosca }));
    expect(lit()).toEqual([false, true]);
  });

  it('takes one wish back with a double tap, though the next one moves below the finger', async () => {
    page.events.set([fidelio, { id: 3, favorised: true } as EventItem]);
    await settle();
    // Two different hearts, but both clicks at height 0, as if the second card had moved up. The
    // last tap is shared between the buttons, so the second click is dropped.
    tapAt(0, 0);
    tapAt(1, 0);
    await settle();
    expect(lit()).toEqual([false, true]);
  });

  it('takes two wishes back that are tapped one right after the other', async () => {
    page.events.set([fidelio, { id: 3, favorised: true } as EventItem]);
    await settle();
    // Here the clicks are 100 pixels apart, so both count although they follow at once.
    await tap(0, 1);
    expect(lit()).toEqual([false, false]);
  });

  it('leaves the next event alone when a list has moved on', async () => {
    await tap(0);
    // The first button now belongs to event 3 and must drop the state of the tap on tosca. The
    // late answer still brings its toast, but doesn't light the heart.
    page.events.set([{ id: 3 } as EventItem, fidelio]);
    await settle();
    expect(lit()).toEqual([false, true]);

    await answer(EventsActions.addFavouriteSuccess({ eventItem: tosca }));
    expect(lit()).toEqual([false, true]);
    expect(toasts()).toEqual(['performance.toast.favourites.add']);
  });
});
