/** Asks an Android phone for a photo to upload; nothing when it gives none, or the citizen changed their mind. */
export const takeCameraFile = async (name: string): Promise<File | undefined> => {
  try {
    const { Camera, CameraResultType } = await import('@capacitor/camera');
    const { webPath = '' } = await Camera.getPhoto({
      quality: 90,
      allowEditing: true,
      resultType: CameraResultType.Uri,
    });
    const picture = await (await fetch(webPath)).blob();
    return new File([picture], `${name}-${new Date().toISOString()}`, { type: 'image/png' });
  } catch {
    return undefined;
  }
};
