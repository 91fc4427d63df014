/*
 * Gets one picture from the phone through a bottom sheet with two choices. The sheet and its
 * component load only when someone subscribes, and the choice with which it closes decides which
 * camera call follows. The result is a stream that gives one Blob or completes empty, so callers
 * need not handle a cancelled or refused picture as an error.
 */
import { inject, Injectable, Injector } from '@angular/core';
import type { MatBottomSheetConfig } from '@angular/material/bottom-sheet';
import { Sessions } from '@core/services/auth/session';
import { openCameraError } from '@core/store/user/user.actions';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { catchError, defer, EMPTY, type Observable, switchMap } from 'rxjs';
import type { BottomSheetData } from '../sheets/action-sheet/action-sheet.component';
import { MobileCameraService, MobilePictureChoice } from './mobile-camera.service';

/** Asks whether to take a picture or to choose one, and hands it over. */
@Injectable({ providedIn: 'root' })
export class PhonePictures {
  private readonly injector = inject(Injector);
  private readonly sessions = inject(Sessions);
  private readonly store = inject(Store);
  private readonly translate = inject(TranslateService);
  private readonly camera = inject(MobileCameraService);

  /** Completes without a picture where the citizen gives none. */
  ask(
    icons: { camera: string; gallery: string },
    options: Pick<MatBottomSheetConfig, 'ariaLabel' | 'panelClass'>,
  ): Observable<Blob> {
    // The sheet closes with a plain string, which takePicture compares with these same enum
    // values.
    const actions = [
      {
        text: this.text('openCamera'),
        icon: icons.camera,
        choiceName: MobilePictureChoice.OpenCamera,
      },
      {
        text: this.text('openGallery'),
        icon: icons.gallery,
        choiceName: MobilePictureChoice.OpenPhoto,
      },
    ];
    // The session is held when ask() is called, not at subscription, because the pipe's arguments
    // are evaluated at once. In the sheet's settings data comes after the spread options, so the
    // actions stay in place.
    return defer(() =>
      Promise.all([
        import('@angular/material/bottom-sheet'),
        import('../sheets/action-sheet/action-sheet.component'),
      ]),
    ).pipe(
      this.sessions.hold().untilEnded(),
      switchMap(([{ MatBottomSheet }, { BottomSheetComponent }]) =>
        this.injector
          .get(MatBottomSheet)
          .open<unknown, BottomSheetData, string>(BottomSheetComponent, { ...options, data: { actions } })
          .afterDismissed(),
      ),
      switchMap((choice) => this.takePicture(choice)),
    );
  }

  /**
   * A sheet dismissed without a choice arrives here as undefined. Like an unknown value, it
   * dispatches openCameraError and completes without a picture.
   */
  private takePicture(choice?: string): Observable<Blob> {
    const isCamera = choice === MobilePictureChoice.OpenCamera;
    if (!isCamera && choice !== MobilePictureChoice.OpenPhoto) {
      this.store.dispatch(openCameraError({ error: this.text('unknownError') }));
      return EMPTY;
    }
    return defer(() => (isCamera ? this.camera.openCamera() : this.camera.getPhotoFromLibrary())).pipe(
      // The phone tells no refusal from a citizen who changed their mind.
      catchError(() => EMPTY),
    );
  }

  private text(key: string): string {
    return this.translate.instant(`common.profilePicture.mobile.${key}`);
  }
}
