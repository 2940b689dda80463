import { Injectable } from '@angular/core';
import { registerPlugin } from '@capacitor/core';

interface FileOpenerPlugin {
  open(file: { filePath: string; contentType: string }): Promise<void>;
}

const plugin = registerPlugin<FileOpenerPlugin>('FileOpener');

/** Shows a file on the device in the app that is made for it. Only in the native shell. */
@Injectable({ providedIn: 'root' })
export class FileOpenerPort {
  open(filePath: string, contentType: string): Promise<void> {
    return plugin.open({ filePath, contentType });
  }
}
