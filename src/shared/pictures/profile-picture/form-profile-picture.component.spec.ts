/*
 * Runs the picture control inside a small host form, from the click on its button to the end of
 * the upload. The dialogs are mocks that answer in a fixed order, and the upload answers through a
 * Subject, so each test decides when and how it ends. One test follows a success up to the loaded
 * image, the other a failure back to the old picture.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatDialog } from '@angular/material/dialog';
import { MessageService } from '@core/services/message/message.service';
import { UserService } from '@core/services/user/user.service';
import { authReducer } from '@core/store/auth/auth.reducer';
import { provideStore } from '@ngrx/store';
import { provideTranslateService } from '@ngx-translate/core';
import { of, Subject } from 'rxjs';
import { FormProfilePictureComponent } from './form-profile-picture.component';

@Component({
  imports: [FormProfilePictureComponent, ReactiveFormsModule],
  template: `<app-form-profile-picture
    [formControl]="picture"
    [familyUserId]="memberId()"
    (change)="changes.push($event)"
  />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class PageComponent {
  /**
   * Starts with an address, so that a failed upload has an old picture to fall back on.
   */
  readonly picture = new FormControl<string | null>('/old.png');
  readonly memberId = signal('');
  readonly changes: (string | null)[] = [];
}

const chosen = new File(['big'], 'me.png', { type: 'image/png' });
const cropped = new File(['small'], 'me.png', { type: 'image/png' });

/**
 * Leaves the control in the middle of an upload: the button is clicked, all four dialogs have
 * answered and the spinner is showing. An empty memberId stands for the user's own picture.
 */
const setUp = async (memberId = '') => {
  const answer = new Subject<string>();
  const uploadProfilePicture = vi.fn(() => answer);
  const uploadFamilyProfilePicture = vi.fn(() => answer);
  const error = vi.fn();
  const open = vi.fn();
  // Each pass takes two dialogs, first the file choice and then the crop. The first pass ends in a
  // retake, so the control must ask for a file again before the second gives the cropped one.
  for (const result of [[chosen], { retake: true }, [chosen], cropped]) {
    open.mockReturnValueOnce({ afterClosed: () => of(result) });
  }
  TestBed.configureTestingModule({
    providers: [
      provideStore({ auth: authReducer }),
      provideTranslateService(),
      { provide: MatDialog, useValue: { open } },
      { provide: MessageService, useValue: { failure: (_: unknown, text: string) => error(text) } },
      { provide: UserService, useValue: { uploadProfilePicture, uploadFamilyProfilePicture } },
    ],
  });
  const fixture = TestBed.createComponent(PageComponent);
  const page = fixture.componentInstance;
  page.memberId.set(memberId);
  await fixture.whenStable();
  const element: HTMLElement = fixture.nativeElement;
  element.querySelector('button')?.click();
  // The dialogs come from lazy imports, which whenStable need not cover, so this polls for up to
  // five seconds.
  await vi.waitFor(() => expect(element.querySelector('mat-spinner')).toBeTruthy(), { timeout: 5000 });
  const image = element.querySelector('img') as HTMLImageElement;
  return { fixture, page, element, image, answer, error, uploadProfilePicture, uploadFamilyProfilePicture };
};

it('takes the address of the uploaded picture, also after going back to choose again', async () => {
  const { fixture, page, element, image, answer, uploadProfilePicture } = await setUp();
  // Called once in spite of two passes: the retake uploads nothing, and the cropped file is sent,
  // not the chosen one.
  expect(uploadProfilePicture).toHaveBeenCalledExactlyOnceWith(cropped);
  answer.next('/new.png');
  // Completing matters: the count of running uploads goes down only when the stream ends, and the
  // spinner would otherwise outlast the load event.
  answer.complete();
  await fixture.whenStable();
  expect(page.changes).toEqual(['/new.png']);
  expect(page.picture.value).toBe('/new.png');
  expect(page.picture.touched).toBe(true);
  // The address is known but its image has not loaded yet, so the spinner stays until the load
  // event below.
  expect(element.querySelector('mat-spinner')).toBeTruthy();
  image.dispatchEvent(new Event('load'));
  await fixture.whenStable();
  expect(element.querySelector('mat-spinner')).toBeNull();
});

it('shows the old picture again and says so when the upload fails', async () => {
  const { fixture, page, element, image, answer, error, uploadFamilyProfilePicture } =
    await setUp('member-1');
  expect(uploadFamilyProfilePicture).toHaveBeenCalledExactlyOnceWith('member-1', cropped);
  answer.error(new Error('offline'));
  await fixture.whenStable();
  expect(element.querySelector('mat-spinner')).toBeNull();
  expect(image.hidden).toBe(false);
  expect(image.src).toContain('/old.png');
  expect(page.picture.value).toBe('/old.png');
  expect(error).toHaveBeenCalledExactlyOnceWith('common.profilePicture.uploadError');
});
