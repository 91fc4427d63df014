import { Injectable } from '@angular/core';
import type { CameraSource, Photo } from '@capacitor/camera';
import { decodeBase64 } from './base64';

/** What the citizen can choose from when a phone asks for a picture. */
export enum MobilePictureChoice {
  OpenCamera = 'OPEN_CAMERA',
  OpenPhoto = 'OPEN_PHOTO',
}

const PICTURE_QUALITY = 70;
/** In pixels; the height follows in proportion. */
const PICTURE_WIDTH = 1200;
const ALLOW_EDITING = false;

/** One picture from the phone; a citizen who cancels, or a phone that has none to give, is a rejection. */
@Injectable({ providedIn: 'root' })
export class MobileCameraService {
  async openCamera(): Promise<Blob> {
    const { CameraSource } = await import('@capacitor/camera');
    return this.getPhoto(CameraSource.Camera);
  }

  async getPhotoFromLibrary(): Promise<Blob> {
    const { CameraSource } = await import('@capacitor/camera');
    return this.getPhoto(CameraSource.Photos);
  }

  private async getPhoto(source: CameraSource): Promise<Blob> {
    const { Camera, CameraResultType } = await import('@capacitor/camera');
    const photo = await Camera.getPhoto({
      source,
      quality: PICTURE_QUALITY,
      width: PICTURE_WIDTH,
      allowEditing: ALLOW_EDITING,
      resultType: CameraResultType.Base64,
    });
    return this.convertFileToBlob(photo);
  }

  private convertFileToBlob({ base64String, format }: Photo): Blob {
    if (!base64String) throw new Error('The phone sent no picture');
    return decodeBase64(base64String, `image/${format}`);
  }
}
