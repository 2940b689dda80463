import { HttpBackend, HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import { firstValueFrom, map, switchMap, timeout } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { FileOpenerPort } from '@app/core/platform/file-opener.port';
import type { SharedDirectory } from '@app/core/platform/filesystem.port';
import { FilesystemPort } from '@app/core/platform/filesystem.port';
import { NetworkPort } from '@app/core/platform/network.port';
import { RUNTIME } from '@app/core/platform/runtime';
import type { ShareableFile } from '@app/core/records';
import { renewOn } from '@app/core/streams';
import { CookiesSelectors } from '@app/store/cookies/cookies.selectors';

export interface FileEntry {
  /** The file's address on the device. */
  nativeURL: string;
}

/** Brings files to the device and opens them there. */
@Injectable({ providedIn: 'root' })
export class FileProvider {
  /** Bypasses the app's interceptor, which signs the user out on a conflict: a file server may answer with one, too. */
  private readonly http = new HttpClient(inject(HttpBackend));
  private readonly store = inject(Store);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly network = inject(NetworkPort);
  private readonly runtime = inject(RUNTIME);
  private readonly filesystem = inject(FilesystemPort);
  private readonly fileOpener = inject(FileOpenerPort);
  private readonly identityHeaders = this.store.selectSignal(CookiesSelectors.selectIdentityHeaders);

  async download(url: string, name: string): Promise<FileEntry> {
    const fileName = toFileName(name);
    const headers = {
      MVSALESCHANNEL: this.saleschannelConfig().SALESCHANNEL,
      ...(this.isOurs(url) ? this.identityHeaders() : {}),
    };
    return firstValueFrom(
      this.http.get(url, { headers, responseType: 'blob' }).pipe(
        renewOn(this.network.backOnline$),
        switchMap((content) => this.filesystem.writeSharedFile(fileName, content, this.createTargetPath())),
        timeout(ANSWER_TIMEOUT_MS),
        map((nativeURL) => ({ nativeURL })),
      ),
    );
  }

  /** Answers in the order of the list, and fails with the first that fails. */
  downloadMulti(files: ShareableFile[]): Promise<FileEntry[]> {
    return Promise.all(files.map(({ url, name }) => this.download(url, name)));
  }

  open({ nativeURL }: FileEntry, contentType: string): Promise<void> {
    return this.fileOpener.open(nativeURL, contentType);
  }

  createTargetPath(): SharedDirectory {
    return this.runtime.platform === 'ios' ? 'Documents' : 'ExternalCache';
  }

  /** Only the edition's own servers are told who is signed in. */
  private isOurs(url: string): boolean {
    const { BASE_API_URL, BASE_WWW_URL } = this.saleschannelConfig();
    return [BASE_API_URL, BASE_WWW_URL].map(toOrigin).includes(toOrigin(url));
  }
}

const toOrigin = (url: string) => new URL(url, document.baseURI).origin;

/** A name that comes with folders must not lead out of the app's own. */
function toFileName(name: string): string {
  const fileName = name.split(/[/\\]/).at(-1);
  if (!fileName || fileName === '.' || fileName === '..') throw new Error(`"${name}" names no file`);
  return fileName;
}
