import { inject, Injectable } from '@angular/core';
import type { MapOptions } from '../config/saleschannel-config';
import { SALESCHANNEL_CONFIG } from '../config/saleschannel-config.token';
import { ScriptLoader } from './script-loader';

export interface LatLng {
  lat: number;
  lng: number;
}

/** A picture that stands on its place with the middle of its lower edge. */
export interface MarkerIcon {
  url: string;
  width: number;
  height: number;
}

export interface MapMarker {
  position: LatLng;
  icon: MarkerIcon;
  /** What a screen reader says. */
  title: string;
  /** Stands in the square at the top of the icon. */
  label?: { text: string; color: string; fontFamily?: string; fontSize: string; fontWeight: string };
}

export interface ClusterOptions {
  gridSize: number;
  styles: { url: string; width: number; height: number; textColor: string }[];
}

/** Draws maps with Google Maps and its add-on for marker clusters. */
@Injectable({ providedIn: 'root' })
export class MapLibraryPort {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly scripts = inject(ScriptLoader);

  /** Answers false in an edition without a key or the scripts' addresses. After a failure it may be called again. */
  async load(): Promise<boolean> {
    const { GOOGLE_MAPS_KEY: key, services } = this.saleschannelConfig();
    const { mapsScriptUrl, mapsClustererScript } = services;
    if (!key || !mapsScriptUrl || !mapsClustererScript) return false;

    const url = new URL(mapsScriptUrl, document.baseURI);
    url.searchParams.set('key', key);
    await this.scripts.load(url.href);
    // The add-on needs Google Maps as soon as it runs, so it loads second.
    await this.scripts.load(mapsClustererScript.url, mapsClustererScript.integrity);
    return true;
  }

  /** May be called only once Google Maps has loaded. */
  draw(element: HTMLElement, options: MapOptions, clusters: ClusterOptions): DrawnMap {
    return new DrawnMap(window as unknown as Library, element, options, clusters);
  }
}

/** A map on the screen. It has one information window, which moves from marker to marker. */
export class DrawnMap {
  private readonly maps: Library['google']['maps'];
  private readonly map: LibraryMap;
  private readonly clusterer: Clusterer;
  private readonly infoWindow: InfoWindow;
  private readonly markers = new Map<number, Marker>();
  private ownPosition?: Marker;

  constructor(library: Library, element: HTMLElement, options: MapOptions, clusters: ClusterOptions) {
    this.maps = library.google.maps;
    this.map = new this.maps.Map(element, options);
    this.clusterer = new library.MarkerClusterer(this.map, [], clusters);
    this.infoWindow = new this.maps.InfoWindow();
  }

  setCenter(center: LatLng): void {
    this.map.setCenter(center);
  }

  /** Marks where the user is. This marker never disappears into a cluster. */
  showOwnPosition(marker: MapMarker | undefined): void {
    this.ownPosition?.setMap(null);
    this.ownPosition = marker && new this.maps.Marker(this.toOptions(marker));
    this.ownPosition?.setMap(this.map);
  }

  /** A marker whose id stays is kept, and so is its open window. */
  showMarkers(markers: Map<number, MapMarker>, onTap: (id: number) => void): void {
    const gone = [...this.markers].filter(([id]) => !markers.has(id));
    for (const [id] of gone) this.markers.delete(id);
    this.clusterer.removeMarkers(gone.map(([, marker]) => marker));

    const added: Marker[] = [];
    for (const [id, wanted] of markers) {
      const known = this.markers.get(id);
      if (known) {
        known.setOptions(this.toOptions(wanted));
      } else {
        const marker = new this.maps.Marker(this.toOptions(wanted));
        marker.addListener('click', () => onTap(id));
        this.markers.set(id, marker);
        added.push(marker);
      }
    }
    this.clusterer.addMarkers(added);
  }

  /** Takes an element, since Google Maps would read a text as HTML. */
  openInfoWindow(markerId: number, content: HTMLElement): void {
    this.infoWindow.close();
    const marker = this.markers.get(markerId);
    if (!marker) return;
    this.infoWindow.setContent(content);
    this.infoWindow.open(this.map, marker);
  }

  private toOptions({ icon: { url, width, height }, ...marker }: MapMarker): object {
    const { Point, Size } = this.maps;
    const icon = { url, scaledSize: new Size(width, height), labelOrigin: new Point(width / 2, width / 2) };
    return { ...marker, icon };
  }
}

/** What the app uses of the globals of Google Maps and its add-on for marker clusters. */
interface Library {
  google: {
    maps: {
      Map: new (element: HTMLElement, options: MapOptions) => LibraryMap;
      Marker: new (options: object) => Marker;
      InfoWindow: new () => InfoWindow;
      Point: new (x: number, y: number) => object;
      Size: new (width: number, height: number) => object;
    };
  };
  MarkerClusterer: new (map: LibraryMap, markers: Marker[], options: ClusterOptions) => Clusterer;
}

interface LibraryMap {
  setCenter(center: LatLng): void;
}

interface Marker {
  setMap(map: LibraryMap | null): void;
  setOptions(options: object): void;
  addListener(event: 'click', listener: () => void): void;
}

interface InfoWindow {
  setContent(content: HTMLElement): void;
  open(map: LibraryMap, anchor: Marker): void;
  close(): void;
}

interface Clusterer {
  addMarkers(markers: Marker[]): void;
  removeMarkers(markers: Marker[]): void;
}
