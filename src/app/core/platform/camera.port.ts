import { Injectable } from '@angular/core';

/** Photos, new ones and those on the phone. The user may cancel either, which rejects. */
@Injectable({ providedIn: 'root' })
export class CameraPort {
  /** Takes a photo. Answers with a JPEG as base64 text. */
  async getPhoto(): Promise<string | undefined> {
    const { Camera, CameraResultType, CameraSource } = await import('@capacitor/camera');
    const photo = await Camera.getPhoto({
      allowEditing: false,
      resultType: CameraResultType.Base64,
      source: CameraSource.Camera,
      quality: 90,
      presentationStyle: 'popover',
    });
    return photo.base64String;
  }

  /** Lets the user pick a photo. Answers with an address under which the page can show it. */
  async pickImage(): Promise<string | undefined> {
    const { Camera } = await import('@capacitor/camera');
    const { photos } = await Camera.pickImages({ quality: 60, presentationStyle: 'popover', limit: 1 });
    return photos.at(0)?.webPath;
  }
}
