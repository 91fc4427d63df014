/** A picture from the camera has no name of its own. */
export const cameraFile = (picture: Blob, name: string): File =>
  new File([picture], `${name}-${new Date().toISOString()}`, { type: 'image/png' });

/** Asks an Android phone for a photo to upload; nothing when it gives none, or the citizen changed their mind. */
export const takeCameraFile = async (name: string): Promise<File | undefined> => {
  try {
    const { Camera, CameraResultType } = await import('@capacitor/camera');
    const { webPath = '' } = await Camera.getPhoto({
      quality: 90,
      allowEditing: true,
      resultType: CameraResultType.Uri,
    });
    return cameraFile(await (await fetch(webPath)).blob(), name);
  } catch {
    return undefined;
  }
};
