import { Component, computed, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** Lets the user choose several files. A page holds only one, because of its fixed id. */
@Component({
  selector: 'qz-file-input',
  imports: [TranslatePipe],
  templateUrl: './file-input.component.html',
  styleUrl: './file-input.component.css',
})
export class FileInputComponent {
  readonly fileChangeEvent = output<File[]>();

  private readonly filesFromEvent = signal<File[]>([]);
  protected readonly filesList = computed(() =>
    this.filesFromEvent()
      .map(({ name }) => name)
      .join(', '),
  );

  protected chooseFiles(input: EventTarget | null): void {
    const files = [...((input as HTMLInputElement).files ?? [])];
    this.filesFromEvent.set(files);
    this.fileChangeEvent.emit(files);
  }
}
