/*
 * Draws a map into its own canvas element and keeps it in step with the inputs. Separate effects
 * pass on the markers, the centre, the user's own position and the info window, so a change to one
 * leaves the others alone. All go through the map getter, and whichever runs first creates the
 * map. A tap travels back from the marker as a host id, which selects the host whose texts fill
 * the info window; its button then emits that host.
 */
import type { ElementRef } from '@angular/core';
import {
  afterRenderEffect,
  Component,
  computed,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import type { MapOptions } from '@app/core/config/saleschannel-config';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { DrawnMap, LatLng, MapMarker, MarkerIcon } from '@app/core/platform/map-library.port';
import { MapLibraryPort } from '@app/core/platform/map-library.port';
import type { Host, HostId } from '@app/core/records';
import { labelOf, positionOf } from './map-rules';

const IMAGES = 'assets/images/map/';
const HOST_ICON: MarkerIcon = { url: `${IMAGES}marker.png`, width: 56, height: 68 };
const OWN_ICON: MarkerIcon = { url: `${IMAGES}pin.png`, width: 28, height: 40 };
/**
 * The part of a label that all markers share; the font comes from the configuration and the text
 * from the host.
 */
const LABEL_STYLE = { color: '#ffffff', fontWeight: '900', fontSize: '28px' };

/** The map with a marker for each host. It is created once Google Maps has loaded. */
@Component({
  selector: 'qz-host-markers',
  imports: [IonButton, TranslatePipe],
  template: `
    <div #canvas class="canvas"></div>
    <!-- Google Maps moves the inner element into its info window. -->
    <div hidden>
      <div #info class="info">
        @if (tappedHost(); as host) {
          <h2>{{ host.hostBasicInfo.name }}</h2>
          <p>{{ host.hostDetails?.address }}</p>
          <ion-button fill="clear" (click)="qzSelect.emit(host)">
            {{ 'button.moreinformation' | translate }}
          </ion-button>
        }
      </div>
    </div>
  `,
  styles: `
    :host,
    .canvas {
      position: absolute;
      inset: 0;
      isolation: isolate;
    }

    .info {
      color: var(--ion-text-color);
      font: 0.875rem / 1.4 var(--ion-font-family);
    }

    h2 {
      margin: 0 0 4px;
      font-size: 1rem;
      font-weight: 700;
    }

    p {
      margin: 0;
    }

    ion-button {
      --padding-start: 0;
      --padding-end: 0;

      font-size: inherit;
    }
  `,
})
export class HostMarkersComponent {
  private readonly mapLibrary = inject(MapLibraryPort);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  /** Read once, when the map is drawn. */
  readonly options = input.required<MapOptions>();
  readonly hosts = input.required<Host[]>();
  /**
   * Without a value the map is centred as its options say.
   */
  readonly center = input<LatLng>();
  readonly ownPosition = input<LatLng>();
  readonly ownPositionTitle = input('');
  readonly qzSelect = output<Host>();

  private readonly canvas = viewChild.required<ElementRef<HTMLElement>>('canvas');
  private readonly info = viewChild.required<ElementRef<HTMLElement>>('info');

  /** A record, so that a second tap on a marker opens its window again. */
  private readonly tap = signal<{ hostId: HostId } | undefined>(undefined);
  /**
   * Looked up by id in the current hosts, so the window shows fresh details after an update. If
   * the host has left the list, the result is undefined and the window's content disappears.
   */
  protected readonly tappedHost = computed(() => this.hosts().find(({ id }) => id === this.tap()?.hostId));

  /**
   * Keyed by host id, because showMarkers reports a tap with that key. A host without a position
   * gets no marker, and of two hosts with the same id the later one stays.
   */
  private readonly markers = computed(() => {
    const fontFamily = this.saleschannelConfig().APP_CONFIG.font;
    const markers = new Map<HostId, MapMarker>();
    for (const host of this.hosts()) {
      const position = positionOf(host);
      const label = { ...LABEL_STYLE, fontFamily, text: labelOf(host) };
      // Somebody who uses voice control says the letters that the marker shows.
      const title = [label.text, host.hostBasicInfo.name].filter(Boolean).join(' – ');
      if (position) markers.set(host.id, { position, label, icon: HOST_ICON, title });
    }
    return markers;
  });

  /**
   * Empty until the first effect asks for the map, then kept for the life of the component.
   */
  private drawnMap?: DrawnMap;

  /**
   * The canvas and the info element exist only once the view has been rendered, hence
   * afterRenderEffect. Each effect runs again only when a signal that it has read changes.
   */
  constructor() {
    afterRenderEffect(() => this.map.showMarkers(this.markers(), (hostId) => this.tap.set({ hostId })));
    afterRenderEffect(() => this.map.setCenter(this.center() ?? this.options().center));
    afterRenderEffect(() => {
      // Undefined is passed on as it is, which tells the map that there is no position to show.
      const position = this.ownPosition();
      this.map.showOwnPosition(position && { position, icon: OWN_ICON, title: this.ownPositionTitle() });
    });
    // Google Maps measures the info window when it opens, so its content is drawn first.
    afterRenderEffect(() => {
      const tap = this.tap();
      // The tap is a new object each time, so this effect runs even if the same host is tapped
      // twice in a row. Before the first tap there is nothing to open.
      if (tap) this.map.openInfoWindow(tap.hostId, this.info().nativeElement);
    });
  }

  /**
   * Draws on first use and returns the same map from then on. Without untracked, the effect that
   * happens to come first would also depend on the options and the canvas, and would run again
   * when they change although the map isn't redrawn.
   */
  private get map(): DrawnMap {
    return (this.drawnMap ??= untracked(() => {
      const options = this.options();
      return this.mapLibrary.draw(this.canvas().nativeElement, options, {
        gridSize: 35,
        // A cluster shows its icon without a count.
        styles: [{ height: 50, width: 50, textColor: 'transparent', url: IMAGES + options.clusterImage }],
      });
    }));
  }
}
