import { inject, Injectable, type OnDestroy, signal } from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import { Sessions } from '@core/services/auth/session';
import { firstMessage } from '@core/services/failure';
import { MessageService } from '@core/services/message/message.service';
import { TranslateService } from '@ngx-translate/core';
import { finalize, first, type Observable, of, Subject, takeUntil } from 'rxjs';
import { injectAnnounceFiles } from './announce-files';
import type { UploadedFile } from './file-tiles.component';

const allowedTypes = ['image/jpeg', 'image/png', 'image/gif', 'application/pdf'];
const maxFileSize = 20_000_000;

const isDocument = ({ type }: File) => allowedTypes.includes(type);

interface UploadRules {
  /** The most files that the list may hold. */
  maximum: number;
  /** Whether the kind of a file is taken; else pictures and PDF documents are. */
  accepts?(file: File): boolean;
  /** Sends one file and answers where it lies now. */
  upload(file: File): Observable<string[]>;
}

/**
 * Uploads documents at once and lists their addresses in a form control. A dialog provides it, so that uploads outlive the
 * step that began them and end with the dialog; the dialog goes on once none is `running`.
 */
@Injectable()
export class FileUploads implements OnDestroy {
  readonly running = signal(0);

  private readonly files = new Map<string, File>();
  private readonly messages = inject(MessageService);
  private readonly sessions = inject(Sessions);
  private readonly translate = inject(TranslateService);
  private readonly announce = injectAnnounceFiles();
  private readonly ended = new Subject<void>();
  private readonly finished = new Subject<void>();

  /** Takes the batch, without the files that may not pass, or nothing of it where it would be too many. */
  add(
    files: File[],
    list: AbstractControl<string[] | null>,
    { maximum, accepts = isDocument, upload }: UploadRules,
  ): boolean {
    const count = (list.value?.length ?? 0) + this.running() + files.length;
    if (!(count <= maximum)) return false;
    const session = this.sessions.hold();
    for (const file of files) {
      if (!this.mayPass(file, accepts(file))) continue;
      this.running.update((running) => running + 1);
      upload(file)
        .pipe(
          takeUntil(this.ended),
          finalize(() => {
            this.running.update((running) => running - 1);
            if (!this.running()) this.finished.next();
          }),
        )
        .subscribe({
          next: (urls) => {
            for (const url of urls) this.files.set(url, file);
            list.setValue([...(list.value ?? []), ...urls]);
            list.markAsDirty();
            list.markAsTouched();
            if (session.isCitizenHere())
              this.announce(this.filesOf(list.value ?? []).map((entry) => entry.file));
          },
          error: (failure: unknown) => {
            if (session.isCitizenHere())
              this.messages.error(firstMessage(failure) ?? this.text('uploadError', { name: file.name }));
          },
        });
    }
    return true;
  }

  /** Emits once, when no upload is under way. Uploads that are waited for go on when the dialog closes. */
  whenFinished(): Observable<void> {
    return this.running() ? this.finished.pipe(first()) : of(undefined);
  }

  /** What a list of addresses shows. */
  filesOf(urls: readonly string[]): UploadedFile[] {
    return urls.map((url) => ({ url, file: this.files.get(url) ?? { name: '', type: 'image/*' } }));
  }

  ngOnDestroy(): void {
    if (!this.finished.observed) this.ended.next();
  }

  private mayPass({ name, size }: File, isAccepted: boolean): boolean {
    if (!isAccepted) {
      this.messages.warning(this.text('fileWrongTypeError', { name }));
      return false;
    }
    if (size > maxFileSize) {
      this.messages.warning(this.text('fileMaxSizeError', { name, limit: '20MB' }));
      return false;
    }
    return true;
  }

  private text(key: string, parameters: Record<string, string>): string {
    return this.translate.instant(`common.uploadModal.${key}`, parameters);
  }
}
