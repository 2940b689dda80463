import { Component, inject } from '@angular/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { ImageComponent } from '@app/shared/media/image/image.component';

/**
 * The picture at the top of a membership's page, with the page's title on it. Only the edition lk has one; others show
 * nothing of the title either. It stands first in an `ion-content` with the class "full-width" and `fullscreen`, so that
 * it reaches from edge to edge and up behind the toolbar.
 */
@Component({
  selector: 'qz-membership-header',
  imports: [ImageComponent],
  template: `
    @if (isShown) {
      <div class="picture">
        <qz-img transparent src="assets/images/subscription/header_background.png" />
        <qz-img transparent src="assets/images/subscription/header_foreground.png" />
        <div class="title page-column">
          <div class="text"><ng-content /></div>
        </div>
      </div>
    }
  `,
  styleUrl: './membership-header.component.css',
})
export class MembershipHeaderComponent {
  protected readonly isShown = inject(SALESCHANNEL_CONFIG)().SALESCHANNEL === 'lk';
  /**
   * How far to scroll until the picture is gone and the page's toolbar comes forward. The style sheet has the picture's
   * height.
   */
  readonly threshold = this.isShown ? Math.max(innerHeight * 0.34, 220) - 60 : 20;
}
