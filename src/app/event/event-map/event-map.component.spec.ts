/*
 * Renders the component with different sets of inputs and compares the rows, the map and the icon
 * it shows. Taps are checked at their far end: modals by the actions recorded from the store, maps
 * by the calls of a mock that takes the place of the navigator service.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { HostDetailPage } from '@app/content/host-detail/host-detail.page';
import { MapNavigatorService } from '@app/core/device/map-navigator.service';
import { ModalActions } from '@app/store/overlays/modal.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { EventMapComponent } from './event-map.component';

const openMap = vi.fn();
// The mock is shared by the whole file, so without the reset the calls of one case would count in
// the exact comparison of the next.
beforeEach(() => openMap.mockReset());

// An address without a host name gives no row, yet the map still leads to it. The map itself
// depends on `mapSrc` alone.
it.each([
  {
    hostName: 'Opernhaus',
    address: 'Platz 1',
    mapSrc: 'data:,',
    rows: ['Opernhaus', 'Platz 1'],
    leads: true,
  },
  { hostName: 'Opernhaus', rows: ['Opernhaus'] },
  { address: 'Platz 1', mapSrc: 'data:,', rows: [], leads: true },
  { mapSrc: 'data:,', rows: [] },
])('shows what is known of a place: $hostName, $address, $mapSrc', async ({ rows, leads, ...place }) => {
  TestBed.configureTestingModule({
    providers: [provideTestApp(), { provide: MapNavigatorService, useValue: { openMap } }],
  });
  const actions = recordActions();
  const fixture = TestBed.createComponent(EventMapComponent);
  // Inputs that a case leaves out are never set and stay undefined.
  for (const [name, value] of Object.entries({ hostId: 4, ...place }))
    fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;

  const items = [...element.querySelectorAll('ion-item')];
  expect(items.map(({ textContent }) => textContent.trim())).toEqual(rows);
  for (const item of items) item.click();
  const componentProps = { hostId: 4, embedded: false, isModal: true };
  const opened = ModalActions.create({ options: { component: HostDetailPage, componentProps } });
  // The page is imported before the action is dispatched, so the actions arrive late and have to
  // be polled.
  await expect.poll(() => actions).toEqual(rows.map(() => opened));

  const map = element.querySelector('button');
  expect(!!map).toBe(!!place.mapSrc);
  map?.click();
  // In the last case the map is there and gets its click, but without an address nothing may open.
  expect(openMap.mock.calls).toEqual(leads ? [['Platz 1']] : []);
});

it.each([
  { icons: {}, icon: 'navigate-circle-outline' },
  { icons: { map: 'map-outline' }, icon: 'assets/icons/map-outline.svg' },
  { icons: { map: 'assets/images/mark.svg' }, icon: 'assets/images/mark.svg' },
])("shows the edition's icon: $icons.map", async ({ icons, icon }) => {
  TestBed.configureTestingModule({
    providers: [provideTestApp({ config: { APP_CONFIG: { icons } } })],
  });
  const fixture = TestBed.createComponent(EventMapComponent);
  fixture.componentRef.setInput('hostName', 'Opernhaus');
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  expect(element.querySelector('ion-icon')!.icon).toBe(icon);
});
