/*
 * Copies the device's safe area insets into CSS variables on the root element, and sets the
 * orientation lock and the keyboard's bar by device. `prepareScreen` does this once and leaves two
 * subscriptions behind: a turn of the device makes it read the insets again, while an inset change
 * already carries the new ones.
 */
import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { KeyboardPort } from '@app/core/platform/keyboard.port';
import { RUNTIME } from '@app/core/platform/runtime';
import type { SafeAreaInsets } from '@app/core/platform/safe-area.port';
import { SafeAreaPort } from '@app/core/platform/safe-area.port';
import { ScreenOrientationPort } from '@app/core/platform/screen-orientation.port';

/** Fits the app into the screen of a phone or tablet. Only for the native shell. */
@Injectable({ providedIn: 'root' })
export class ScreenService {
  private readonly destroyRef = inject(DestroyRef);
  private readonly runtime = inject(RUNTIME);
  private readonly safeArea = inject(SafeAreaPort);
  private readonly orientation = inject(ScreenOrientationPort);
  private readonly keyboard = inject(KeyboardPort);

  /** A call that the device doesn't support does not keep it from the others. */
  async prepareScreen(): Promise<void> {
    // Subscribed before the first reading is awaited, so that a turn in the meantime is not
    // missed.
    this.orientation.changes$
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(() => void this.setSafeAreas());
    this.safeArea.changes$.pipe(takeUntilDestroyed(this.destroyRef)).subscribe(applyInsets);

    const { platform, isTablet } = this.runtime;
    await Promise.allSettled([
      this.setSafeAreas(),
      isTablet ? undefined : this.orientation.lockToPortrait(),
      platform === 'ios' ? this.keyboard.showAccessoryBar() : undefined,
    ]);
  }

  async setSafeAreas(): Promise<void> {
    // The insets are applied as soon as they arrive, even if the call for the navigation bar
    // fails.
    await Promise.allSettled([
      this.safeArea.getInsets().then(applyInsets),
      this.safeArea.setImmersiveNavigationBar(),
    ]);
  }
}

function applyInsets(insets: SafeAreaInsets): void {
  for (const [side, pixels] of Object.entries(insets)) {
    // `top: 24` becomes `--ion-safe-area-top: 24px`.
    document.documentElement.style.setProperty(`--ion-safe-area-${side}`, `${pixels}px`);
  }
}
