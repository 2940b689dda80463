import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { BarcodeScanProvider } from '@app/core/device/barcode-scan.provider';
import { AlertService } from '@app/core/overlays/alert.service';
import { CameraPort } from '@app/core/platform/camera.port';
import { RUNTIME } from '@app/core/platform/runtime';
import type { IdDocument, IdDocumentPart, IdDocumentType } from '@app/core/records';
import { VerificationMode } from '@app/core/records';

interface CaptureRun {
  documentType: IdDocumentType;
  /** The number of the part that comes next, counted from 0. */
  index: number;
  idDocs: IdDocument[];
}

interface CaptureTexts {
  title?: string;
  subtitle?: Record<string, string | undefined>;
}

/** Collects the parts of a proof. */
@Injectable({ providedIn: 'root' })
export class IdDocumentProvider {
  private readonly alerts = inject(AlertService);
  private readonly camera = inject(CameraPort);
  private readonly scanner = inject(BarcodeScanProvider);
  private readonly runtime = inject(RUNTIME);
  private readonly translate = inject(TranslateService);

  /** Takes the photos or scans the codes, one part after the other. Rejects when the user cancels one of them. */
  createIDDocuments(documentType: IdDocumentType): Promise<IdDocument[]> {
    return this.handleIdDocumentParts({ documentType, index: 0, idDocs: [] });
  }

  /** A number that was pasted often has blanks around it, and would be refused with them. */
  createIDDocumentsFromForm(
    { id: documentTypeId, documentParts = [] }: IdDocumentType,
    formValue: Record<string, unknown>,
  ): IdDocument[] {
    return documentParts.map(({ key }) => {
      const value = formValue[key];
      return { documentTypeId, key, value: typeof value === 'string' ? value.trim() : value };
    });
  }

  /** A photo as base64 text. Only the phone takes one; a browser has a sample. */
  async getPicture(): Promise<string | undefined> {
    return this.runtime.isNative ? this.camera.getPhoto() : (await import('./sample-proof')).samplePhoto;
  }

  async getBarcode(): Promise<string> {
    return this.runtime.isNative ? this.scanner.scan() : (await import('./sample-proof')).sampleCode;
  }

  private async handleIdDocumentParts({ documentType, index, idDocs }: CaptureRun): Promise<IdDocument[]> {
    const part = documentType.documentParts?.at(index);
    if (!part) return idDocs;
    const document = await this.capture(documentType, part);
    return this.handleIdDocumentParts({ documentType, index: index + 1, idDocs: [...idDocs, document] });
  }

  private async capture(
    { id: documentTypeId, verificationMode }: IdDocumentType,
    { key }: IdDocumentPart,
  ): Promise<IdDocument> {
    const { title, subtitle } = this.translate.instant(
      `id-document.take.${verificationMode}`,
    ) as CaptureTexts;
    const isReady = await this.alerts.confirm({
      header: title,
      subHeader: subtitle?.[key],
      no: 'button.cancel',
      yes: 'Ok',
    });
    if (!isReady) throw new Error('Cancelled');
    const isPicture = verificationMode === VerificationMode.PICTURE;
    const content = await (isPicture ? this.getPicture() : this.getBarcode());
    if (!content) throw new Error('Nothing was captured');
    return { documentTypeId, key, ...(isPicture ? { base64Image: content } : { value: content }) };
  }
}
