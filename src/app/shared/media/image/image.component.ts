import { booleanAttribute, Component, computed, input, linkedSignal } from '@angular/core';

/** A picture as the back end describes it; its size keeps its place while the file is on its way. */
interface Picture {
  src?: string;
  width?: number;
  height?: number;
}

/** A picture that fills its box and fades in once it is there. */
@Component({
  selector: 'qz-img',
  template: `
    <img
      loading="lazy"
      decoding="async"
      [class.loaded]="didLoad()"
      [attr.src]="source()"
      [alt]="alt()"
      (load)="didLoad.set(true)"
    />
  `,
  styleUrl: './image.component.css',
  host: {
    '[class]': 'shape()',
    '[class.transparent]': 'transparent()',
    '[class.sized]': '!!aspectRatio()',
    '[style.aspect-ratio]': 'aspectRatio()',
  },
})
export class ImageComponent {
  readonly image = input<Picture | null>();
  readonly src = input<string | null>();
  readonly alt = input('');
  readonly shape = input<'square' | 'round' | 'rounded'>('square');
  /** Shows no placeholder behind the picture. */
  readonly transparent = input(false, { transform: booleanAttribute });

  protected readonly source = computed(() => this.image()?.src || this.src());
  /** Every picture starts hidden, also where a list reuses the element for its next entry. */
  protected readonly didLoad = linkedSignal({ source: this.source, computation: () => false });
  protected readonly aspectRatio = computed(() => {
    const { width, height } = this.image() ?? {};
    return width && height ? `${width} / ${height}` : undefined;
  });
}
