import type { Animation } from '@ionic/angular';
import { AnimationController } from '@ionic/angular/animation-controller';

/** How a modal comes in from a side of the screen, as a menu, and goes back there. */
export function sideMenuAnimation(side: 'start' | 'end') {
  const open = (modal: HTMLIonModalElement): Animation => {
    const animations = new AnimationController();
    const part = (selector: string) =>
      animations.create().addElement(modal.shadowRoot!.querySelector(selector)!);
    return animations
      .create()
      .duration(300)
      .easing('cubic-bezier(0.32, 0.72, 0, 1)')
      .addAnimation([
        part('ion-backdrop').fromTo('opacity', 0.01, 'var(--backdrop-opacity)'),
        part('.modal-wrapper')
          .beforeStyles({ opacity: 1 })
          .fromTo('transform', `translateX(${side === 'start' ? '-100%' : '100%'})`, 'translateX(0)'),
      ]);
  };
  return { open, close: (modal: HTMLIonModalElement) => open(modal).direction('reverse') };
}
