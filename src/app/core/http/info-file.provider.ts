import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { Observable } from 'rxjs';
import type { Html } from '@app/core/records';
import { SALESCHANNEL_CONFIG } from '../config/saleschannel-config.token';
import { NetworkPort } from '../platform/network.port';
import { renewOn } from '../streams';
import { ANSWER_TIMEOUT_MS } from './api';

export interface InfoBlock {
  /** The block's key within its file. */
  topic?: string;
  header?: string;
  content: Html;
}

/** The blocks of all editions, and under an edition's key what that edition adds. */
export interface InfoFile {
  contentblocks: InfoBlock[];
  [saleschannel: string]: InfoBlock[] | undefined;
}

/** Information texts that change without a release, such as the questions and answers. */
@Injectable({ providedIn: 'root' })
export class InfoFileProvider {
  private readonly http = inject(HttpClient);
  private readonly network = inject(NetworkPort);
  private readonly translate = inject(TranslateService);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  getFile$<T = InfoFile>(fileName: string): Observable<T> {
    const folder = `${this.saleschannelConfig().BASE_WWW_URL}/resources/infos/${this.translate.getCurrentLang()}`;
    const headers = { 'Content-Type': 'application/json' };
    return this.http
      .get<T>(`${folder}/${fileName}`, { headers, timeout: ANSWER_TIMEOUT_MS })
      .pipe(renewOn(this.network.backOnline$));
  }

  /** Completes the common blocks with the edition's own: known topics grow, everything else goes to the end. */
  mergeSalesChannelContentBlocks(file: InfoFile): InfoBlock[] {
    const { contentblocks } = file;
    for (const block of file[this.saleschannelConfig().SALESCHANNEL] ?? []) {
      const common = block.topic && contentblocks.find(({ topic }) => topic === block.topic);
      if (common) common.content += block.content;
      else contentblocks.push(block);
    }
    return contentblocks;
  }
}
