/*
 * Loads one request by the id given to the dialog and derives its number, its text rows and its
 * place from the answer. The computed values hang on request(), which is undefined while loading
 * and after a failure, so they cope with its absence. Map and pictures are handled on demand:
 * showMarker() takes a map that is ready, and viewImage() opens a second dialog above this one.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { MAT_DIALOG_DATA, MatDialog, MatDialogRef } from '@angular/material/dialog';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { MapComponent } from '@shared/map/map.component';
import type { MapHandle } from '@shared/map/map-handle';
import { describeAddress, placeOf } from '../request-rules';
import { RequestsService } from '../requests.service';
import { ModalImageComponent } from './modal-image.component';

/** One request, read anew, with its place and its pictures. */
@Component({
  selector: 'app-view-request-dialog',
  imports: [DialogTitleComponent, LoadStateComponent, MapComponent, TranslatePipe],
  templateUrl: './view-request-dialog.component.html',
  styleUrl: './view-request-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ViewRequestDialogComponent {
  private readonly dialogRef = inject(MatDialogRef);
  private readonly dialog = inject(MatDialog);
  private readonly service = inject(RequestsService);
  private readonly translate = inject(TranslateService);
  private readonly id = inject<{ id: string }>(MAT_DIALOG_DATA).id;

  /**
   * Has no params, so it loads once for each opened dialog unless told to reload.
   */
  protected readonly load = rxResource({ stream: () => this.service.getRequest(this.id) });
  protected readonly request = computed(() => (this.load.hasValue() ? this.load.value() : undefined));
  /**
   * Prefers external_id. The || operator also passes over an empty one, where ?? would stop and
   * show no number.
   */
  protected readonly number = computed(() => this.request()?.external_id || this.request()?.requestNum || '');
  /**
   * The four rows and their order are fixed; before the request arrives their values just have
   * nothing to tell.
   */
  protected readonly details = computed(() => {
    const request = this.request();
    return [
      { label: 'requests.create.step-description.category.label', value: request?.category.name },
      { label: 'requests.create.step-description.subject.label', value: request?.subject.name },
      { label: 'requests.create.step-description.description.label', value: request?.description },
      { label: 'requests.create.address.label', value: describeAddress(request?.address) },
    ];
  });
  protected readonly place = computed(() => placeOf(this.request()?.address));

  protected readonly mapOptions = { scrollWheelZoom: false };

  /**
   * Reads the place once, so the request must be loaded before the map is handed over. Without a
   * place the map stays bare. The marker is for looking at: it takes neither clicks nor keyboard
   * focus.
   */
  protected showMarker({ leaflet, map }: MapHandle): void {
    const place = this.place();
    if (place) leaflet.marker(place, { interactive: false, keyboard: false, alt: '' }).addTo(map);
  }

  /**
   * The size limits replace the dialog's usual ones so that a picture can fill the window.
   */
  protected viewImage(src: string): void {
    this.dialog.open(ModalImageComponent, {
      data: { src },
      ariaLabel: this.translate.instant('requests.detail.image'),
      maxWidth: '100vw',
      maxHeight: '100vh',
      panelClass: 'image-dialog',
    });
  }

  protected closeDialog(): void {
    this.dialogRef.close();
  }
}
