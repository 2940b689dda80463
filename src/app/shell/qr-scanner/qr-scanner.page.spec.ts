/*
 * Follows a scan from the provider's call through the scanner page and back, with the real router
 * and an Ionic outlet but a fake camera and fake system settings. Each test starts on /form, calls
 * scan or opens the page directly, and plays the camera by sending to its subject. It then checks
 * the result, the URL and that the camera has been released. A class on the body tells whether the
 * page currently shows the camera.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideTranslateService } from '@ngx-translate/core';
import { Subject } from 'rxjs';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { BarcodeScanProvider } from '@app/core/device/barcode-scan.provider';
import type { CameraPermission } from '@app/core/platform/barcode-scanner.port';
import { BarcodeScannerPort } from '@app/core/platform/barcode-scanner.port';
import { NativeSettingsPort } from '@app/core/platform/native-settings.port';
import { pressBack } from '@testing/page-life';
import { waitUntil } from '@testing/wait';
import { QrScannerPageModule } from './qr-scanner-page.module';

@Component({ selector: 'qz-form', template: 'Form' })
class FormPage {}

@Component({ selector: 'qz-event', template: 'Event' })
class EventPage {}

@Component({ imports: [IonApp, IonRouterOutlet], template: '<ion-app><ion-router-outlet /></ion-app>' })
class Shell {}

/** A phone's camera, which reports what it sees to its listeners. */
class Camera {
  /**
   * Sending a value plays a scanned code, and an error plays a broken camera. The subject also
   * tells whether anybody still listens.
   */
  codes$ = new Subject<string>();
  checkPermissions = vi.fn(() => Promise.resolve<CameraPermission>('granted'));
  requestPermissions = vi.fn(() => Promise.resolve<CameraPermission>('granted'));
  startScan = vi.fn(() => Promise.resolve());
  stopScan = vi.fn(() => Promise.resolve());
}

describe('QrScannerPage', () => {
  let camera: Camera;
  let router: Router;
  // Shared by all tests, so its calls are cleared before each one, while the camera is created
  // anew.
  const openAppSettings = vi.fn(() => Promise.resolve());

  beforeEach(async () => {
    camera = new Camera();
    openAppSettings.mockClear();
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular({ animated: false }),
        provideTranslateService(),
        provideRouter([
          { path: 'form', component: FormPage },
          { path: 'event', component: EventPage },
          { path: 'app/home', component: EventPage },
          { path: 'qr-scanner', loadChildren: () => Promise.resolve(QrScannerPageModule) },
        ]),
        { provide: BarcodeScannerPort, useValue: camera },
        { provide: NativeSettingsPort, useValue: { openAppSettings } },
      ],
    });
    TestBed.createComponent(Shell);
    router = TestBed.inject(Router);
    // Gives the scan a page to return to.
    await router.navigateByUrl('/form');
  });

  const showsCamera = () => document.body.classList.contains('barcode-scanner-active');

  it.each([
    { way: 'a code', leave: () => camera.codes$.next('A-17'), url: '/form', result: 'A-17' },
    { way: 'a broken camera', leave: () => camera.codes$.error(new Error()), url: '/form' },
    {
      way: 'the button in the header',
      leave: () => document.querySelector<HTMLElement>('qz-back-button ion-button')!.click(),
      url: '/form',
    },
    { way: 'the hardware back button', leave: pressBack, url: '/form' },
    {
      way: 'a link from outside',
      // Leads forward to another page instead of back, so the scan has to end without going back
      // to the form.
      leave: () => void TestBed.inject(NavController).navigateForward('/event'),
      url: '/event',
    },
  ])('ends the scan and gives the screen back after $way', async ({ leave, url, result }) => {
    // Turns a failure into undefined, which is what the rows without a result expect. The handler
    // is attached before the scan ends, so a rejection never goes unhandled.
    const scan = TestBed.inject(BarcodeScanProvider)
      .scan()
      .catch(() => undefined);
    // A subject doesn't keep values for later listeners, so a code sent before the page is ready
    // would be lost.
    await waitUntil(showsCamera);
    expect(camera.startScan).toHaveBeenCalledOnce();
    expect(document.querySelector('qz-qr-scanner-page p')).toBeNull();

    leave();

    expect(await scan).toBe(result);
    await waitUntil(() => !showsCamera());
    expect(router.url).toBe(url);
    // However the page is left, the camera stops exactly once and the page no longer listens to
    // it.
    expect(camera.stopScan).toHaveBeenCalledOnce();
    expect(camera.codes$.observed).toBe(false);
  });

  // Only a permission that was already denied leads to the settings. Someone who says no when
  // asked just stays on the form, and "limited" is turned down without asking. If the permission
  // is granted when asked, the scanner opens.
  it.each<{ state: CameraPermission; answer?: CameraPermission; opens: string; settings: number }>([
    { state: 'limited', opens: '/form', settings: 0 },
    { state: 'denied', opens: '/form', settings: 1 },
    { state: 'prompt', answer: 'denied', opens: '/form', settings: 0 },
    { state: 'prompt', answer: 'granted', opens: '/qr-scanner', settings: 0 },
  ])('opens $opens with the permission "$state", then "$answer"', async ({ state, answer, ...expected }) => {
    camera.checkPermissions.mockResolvedValue(state);
    if (answer) camera.requestPermissions.mockResolvedValue(answer);
    const scan = TestBed.inject(BarcodeScanProvider).scan();

    if (expected.opens === '/qr-scanner') {
      await waitUntil(showsCamera);
      // Ends the scan, so that no open page or pending promise is left over.
      camera.codes$.next('A-17');
      await scan;
    } else {
      await expect(scan).rejects.toThrow();
      // Without permission the camera must not even start.
      expect(camera.startScan).not.toHaveBeenCalled();
    }
    expect(openAppSettings).toHaveBeenCalledTimes(expected.settings);
  });

  it('says so when nobody scans, and leads home', async () => {
    // Opens the page by its URL, with no scan waiting for a code. The form is replaced in the
    // history, so there is no page to go back to.
    await router.navigateByUrl('/qr-scanner', { replaceUrl: true });
    await expect
      .poll(() => document.querySelector('qz-qr-scanner-page p')?.textContent)
      .toBe('qr.camera-off');

    pressBack();

    // With nothing to return to, the back button leads to the home page.
    await expect.poll(() => router.url).toBe('/app/home');
    await waitUntil(() => !showsCamera());
  });
});
