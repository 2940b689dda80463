import { Injectable } from '@angular/core';
import { Directory, Filesystem } from '@capacitor/filesystem';

/** Where other apps can read files, too: 'Documents' on an iPhone, 'ExternalCache' on Android. */
export type SharedDirectory = 'Documents' | 'ExternalCache';

@Injectable({ providedIn: 'root' })
export class FilesystemPort {
  /** Writes base64 data to a file that the system may delete when it needs the room. Answers with its address. */
  async writeCacheFile(path: string, data: string): Promise<string> {
    return (await Filesystem.writeFile({ path, data, directory: Directory.Cache })).uri;
  }

  /** Writes a file, in place of one that has the same name. Answers with its address. */
  async writeSharedFile(name: string, content: Blob, directory: SharedDirectory): Promise<string> {
    const data = await toBase64(content);
    return (await Filesystem.writeFile({ path: name, data, directory: Directory[directory] })).uri;
  }
}

/** Capacitor hands no bytes over to the phone. */
function toBase64(content: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => {
      const dataUrl = reader.result as string;
      resolve(dataUrl.slice(dataUrl.indexOf(',') + 1));
    };
    reader.onerror = () => reject(reader.error ?? new Error('Unreadable'));
    reader.readAsDataURL(content);
  });
}
