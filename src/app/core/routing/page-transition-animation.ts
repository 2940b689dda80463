import type { Animation } from '@ionic/angular';
import { AnimationController } from '@ionic/angular/animation-controller';

interface TransitionOptions {
  direction?: 'forward' | 'back';
  enteringEl: HTMLElement;
  leavingEl?: HTMLElement;
}

/** A page rises from below over one that fades, and sinks again on the way back. */
export function pageTransitionAnimation(
  _outlet: HTMLElement,
  { direction, enteringEl, leavingEl }: TransitionOptions,
): Animation {
  const animations = new AnimationController();
  const entering = animations.create().addElement(enteringEl).beforeRemoveClass('ion-page-invisible');
  const leaving = animations.create().addElement(leavingEl ?? []);
  if (direction === 'back') {
    entering.fromTo('opacity', '0', '1');
    leaving.fromTo('transform', 'translateY(0)', 'translateY(100%)');
  } else {
    entering.fill('both').fromTo('transform', 'translateY(100%)', 'translateY(0)');
    leaving.fromTo('opacity', '1', '0');
  }
  return animations.create().duration(350).easing('ease-in').addAnimation([entering, leaving]);
}
