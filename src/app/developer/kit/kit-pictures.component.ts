/*
 * Shows the profile picture field, the upload dialog and a row of carousels with sample data. The
 * carousels share one slide list and one card template, so they differ by their options and slide
 * width alone. The dialog's result is turned into a line of file names in `chosen`, which the
 * status paragraph displays.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatDialog } from '@angular/material/dialog';
import { CarouselComponent, type CarouselOptions } from '@shared/carousel/carousel.component';
import { FormProfilePictureComponent } from '@shared/pictures/profile-picture/form-profile-picture.component';
import {
  UploadModalComponent,
  type UploadModalOptions,
} from '@shared/pictures/upload-dialog/upload-modal.component';

interface KitSlide {
  title: string;
  text: string;
}

@Component({
  selector: 'app-kit-pictures',
  imports: [CarouselComponent, FormProfilePictureComponent, ReactiveFormsModule],
  template: `
    <h2>Pictures and carousels</h2>
    <app-form-profile-picture label="Change my picture" [formControl]="picture" />
    <app-form-profile-picture label="Disabled" disabled disableMessages />
    <p>
      <button type="button" class="nuvik-button" (click)="chooseFiles()">Choose files</button>
    </p>
    <p role="status">{{ chosen() }}</p>

    <ng-template #card let-slide="slide">
      <article class="box">
        <h3>{{ slide.title }}</h3>
        <p>{{ slide.text }}</p>
        <a href="kit">Read more</a>
      </article>
    </ng-template>
    @for (carousel of carousels; track $index) {
      <h3>{{ carousel.name }}</h3>
      <app-carousel
        [slides]="slides"
        [template]="card"
        [options]="carousel.options"
        [style.--slide-width]="carousel.slideWidth"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 16px;
      margin-top: 32px;
    }

    app-carousel {
      --carousel-height: 170px;
    }

    .box {
      height: calc(100% - 8px);
      margin: 4px;
      box-shadow: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class KitPicturesComponent {
  private readonly dialog = inject(MatDialog);

  protected readonly picture = new FormControl('');
  protected readonly chosen = signal('');
  /**
   * Five titles become five slides with the same text; the order here is the order handed to the
   * carousels.
   */
  protected readonly slides: KitSlide[] = [
    'Library',
    'Water works',
    'Winter parking',
    'Market',
    'Budget',
  ].map((title) => ({ title, text: 'New opening hours from Monday on.' }));
  /**
   * An entry without `slideWidth` leaves the `--slide-width` property unset on its carousel, so
   * whatever width applies otherwise stays in force. The third entry sets 180px.
   */
  protected readonly carousels: { name: string; options: CarouselOptions; slideWidth?: string }[] = [
    { name: 'Every 5 seconds', options: { interval: 5 } },
    { name: 'By hand, without end stops or arrows', options: { showArrowControl: false, hasOffset: false } },
    {
      name: 'Only where the slides do not fit',
      options: { setAutoSlideDynamically: true, interval: 5 },
      slideWidth: '180px',
    },
  ];

  /**
   * Names are joined for display: files `a.png` and `b.png` give "a.png, b.png". A dialog closed
   * without a result gives `undefined` and so 'Nothing', whereas an empty list would give an empty
   * line, because `??` replaces only null and undefined.
   */
  protected chooseFiles(): void {
    this.dialog
      .open<UploadModalComponent, UploadModalOptions, File[]>(UploadModalComponent, {
        autoFocus: false,
        data: { title: 'Choose files', multiple: true, maxFileSize: 1_500_000 },
      })
      .afterClosed()
      .subscribe((files) => this.chosen.set(files?.map(({ name }) => name).join(', ') ?? 'Nothing'));
  }
}
