/*
 * Draws initials or a picture in a circle of the given size. For a picture, the load and error
 * events of the img element set two flags, which decide whether the spinner gives way and whether
 * the default avatar steps in. Both flags belong to the current picture and start over with the
 * next one.
 */
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  input,
  linkedSignal,
} from '@angular/core';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { defaultAvatar } from '@shared/pictures/default-avatar';

/** A person in a circle: the initials where they are given, else the picture. */
@Component({
  selector: 'app-avatar',
  imports: [MatProgressSpinner],
  template: `
    @if (initials()) {
      {{ initials() }}
    } @else {
      @if (showsLoading() && !isLoaded()) {
        <mat-spinner aria-hidden="true" [diameter]="size() / 2" [attr.tabindex]="null" />
      }
      <img
        alt=""
        [class.visually-hidden]="showsLoading() && !isLoaded()"
        [src]="shownPicture()"
        (load)="isLoaded.set(true)"
        (error)="isBroken.set(true)"
      />
    }
  `,
  styles: `
    :host {
      display: inline-grid;
      flex: none;
      place-items: center;
      overflow: hidden;
      border: 1px solid #fff;
      border-radius: 50%;
      background: #fff;
    }

    :host(.has-initials) {
      background: #6f757b;
      color: #fff;
      font-size: 15px;
      font-weight: 600;
      line-height: 1;
      text-transform: uppercase;
    }

    img {
      width: 100%;
      height: 100%;
      object-fit: cover;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '[class.has-initials]': '!!initials()',
    '[style.width.px]': 'size()',
    '[style.height.px]': 'size()',
  },
})
export class AvatarComponent {
  /**
   * An empty string counts as not given, and the picture is shown.
   */
  readonly initials = input<string>();
  readonly picture = input<string | undefined>(defaultAvatar);
  readonly size = input(36);
  /** A small spinner stands for the picture until it has come. */
  readonly showsLoading = input(false, { transform: booleanAttribute });

  /**
   * Linked to the picture rather than a plain signal, so a new address does not inherit the loaded
   * or broken state of the one before.
   */
  protected readonly isLoaded = linkedSignal({ source: this.picture, computation: () => false });
  protected readonly isBroken = linkedSignal({ source: this.picture, computation: () => false });
  /**
   * The input's default applies just when nothing is bound, so a bound undefined or empty string
   * needs the fallback here too.
   */
  protected readonly shownPicture = computed(() =>
    this.isBroken() ? defaultAvatar : this.picture() || defaultAvatar,
  );
}
