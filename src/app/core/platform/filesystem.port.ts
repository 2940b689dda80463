import { Injectable } from '@angular/core';
import { Directory, Filesystem } from '@capacitor/filesystem';

@Injectable({ providedIn: 'root' })
export class FilesystemPort {
  /** Writes base64 data to a file that the system may delete when it needs the room. Answers with its address. */
  async writeCacheFile(path: string, data: string): Promise<string> {
    return (await Filesystem.writeFile({ path, data, directory: Directory.Cache })).uri;
  }
}
