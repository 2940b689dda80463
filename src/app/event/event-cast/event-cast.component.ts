/*
 * Shows the highlighted part of a cast and fetches the component for the whole of it on a tap. The
 * inputs feed persons, and persons feeds highlightedCast, so teaser and list follow the same
 * choice between date and event. A click on the host runs openCast, which puts the loaded class
 * into the modal signal.
 */
import { NgComponentOutlet, NgTemplateOutlet } from '@angular/common';
import type { Type } from '@angular/core';
import { Component, computed, inject, input, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonModal } from '@ionic/angular/ion-modal';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { peopleOutline, star } from 'ionicons/icons';
import { iconSource } from '@app/core/config/icon-source';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { EventItem, Performance } from '@app/core/records';
import { injectStillHere } from '@app/core/routing/still-here';
import { castOf, highlightsOf } from '../cast';
import { SectionHeadingComponent } from '../section-heading/section-heading.component';
import { TeaserCarouselComponent } from '../teaser-carousel/teaser-carousel.component';

/** The most important persons of an event. A tap anywhere on them opens the whole cast. */
@Component({
  selector: 'qz-event-cast',
  imports: [
    IonIcon,
    IonItem,
    IonModal,
    NgComponentOutlet,
    NgTemplateOutlet,
    SectionHeadingComponent,
    TeaserCarouselComponent,
    TranslatePipe,
  ],
  templateUrl: './event-cast.component.html',
  styleUrl: './event-cast.component.css',
  host: { '(click)': 'openCast()' },
})
export class EventCastComponent {
  private readonly rememberPage = injectStillHere();

  readonly eventItem = input.required<EventItem>();
  readonly performance = input<Performance>();

  /**
   * Without a configured icon the name falls back to people-outline, which the constructor
   * registers.
   */
  protected readonly icon =
    iconSource(inject(SALESCHANNEL_CONFIG)().APP_CONFIG.icons.cast) ?? 'people-outline';
  protected readonly persons = computed(() => castOf(this.eventItem(), this.performance()));
  /**
   * Seven persons with none highlighted give the first five; with two highlighted, just those two.
   */
  protected readonly highlightedCast = computed(() => highlightsOf(this.persons()));

  /** What the modal shows while it is open. */
  protected readonly modal = signal<Type<unknown> | undefined>(undefined);

  constructor() {
    addIcons({ peopleOutline, star });
  }

  /**
   * An empty cast has nothing to open, so the tap ends before any code is loaded.
   */
  protected async openCast(): Promise<void> {
    if (!this.persons().length) return;
    // Has to be taken before the await, as the user may move on to another page during the import.
    const isStillHere = this.rememberPage();
    // Loaded on demand to keep the modal out of this component's own bundle. A second tap gets the
    // same class, and setting it again leaves the signal unchanged.
    const { EventCastModalComponent } = await import('../event-cast-modal/event-cast-modal.component');
    if (isStillHere()) this.modal.set(EventCastModalComponent);
  }
}
