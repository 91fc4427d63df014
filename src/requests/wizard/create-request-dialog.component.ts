/*
 * Leads the citizen from a category to a filed request and owns the state that the steps share.
 * next() checks canProceed, then stores what the step yields and shows the following one; goBack()
 * takes the same path in reverse. Submitting uploads the files first and then creates the request
 * with their addresses. While that runs, submitting blocks closing, going back and a second
 * submission.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  Injector,
  signal,
} from '@angular/core';
import { rxResource, takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import { type Session, Sessions } from '@core/services/auth/session';
import { MessageService } from '@core/services/message/message.service';
import { selectOrganisation } from '@core/store/global/global.selectors';
import type { CreateRequestPayload, CreateRequestResult, RequestLocation, RequestSubcategory } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { IrrevocableDirective } from '@shared/irrevocable/irrevocable.directive';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { StickyBarDirective } from '@shared/sticky-bar/sticky-bar.directive';
import { catchError, filter, forkJoin, map, type Observable, of, retry, switchMap, tap } from 'rxjs';
import { fitTogether, isDescriptionValid } from '../request-files';
import { normaliseCategory, type RequestCategory } from '../request-rules';
import { RequestsV2Service } from '../requests.service';
import { CategorySelectionComponent } from './category/category-selection.component';
import { SubcategorySelectionComponent } from './category/subcategory-selection.component';
import { RequestInformationComponent } from './information/request-information.component';
import { LocationSelectionComponent } from './location/location-selection.component';
import { prepareLocation, type RequestLocationOption } from './location/location-rules';
import { RequestSentComponent } from './sent/request-sent.component';
import { ValidateInformationComponent } from './validation/validate-information.component';

/**
 * The order matters: goBack subtracts one to find the step before.
 */
enum Step {
  Category = 1,
  Subcategory,
  Location,
  RequestInfo,
  Validation,
  RequestSent,
}

/**
 * Any other status, such as 404, takes the 'generic' text.
 */
const errorTexts: Record<number, string | undefined> = {
  400: 'invalid-data',
  401: 'unauthorized',
  500: 'server',
};

/** Files a request in six steps. It holds every choice, so that going back and forth loses nothing. */
@Component({
  selector: 'app-create-request-dialog',
  imports: [
    CategorySelectionComponent,
    IrrevocableDirective,
    LoadingButtonComponent,
    LocationSelectionComponent,
    MatDialogTitle,
    RequestInformationComponent,
    RequestSentComponent,
    StickyBarDirective,
    SubcategorySelectionComponent,
    TranslatePipe,
    ValidateInformationComponent,
  ],
  templateUrl: './create-request-dialog.component.html',
  styleUrl: './create-request-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CreateRequestDialogComponent {
  private readonly dialogRef = inject<MatDialogRef<unknown, { refresh: boolean }>>(MatDialogRef);
  private readonly service = inject(RequestsV2Service);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);
  private readonly sessions = inject(Sessions);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly organisation = inject(Store).selectSignal(selectOrganisation);

  protected readonly Step = Step;
  protected readonly stepper = ['category', 'subcategory', 'location', 'details'];
  protected readonly currentStep = signal(Step.Category);
  protected readonly submitting = signal(false);

  /**
   * One failed attempt is repeated before the error shows. Normalising here lets later steps rely
   * on subCategories being an array.
   */
  protected readonly categorySource = rxResource({
    stream: () =>
      this.service.getRequestCategories().pipe(
        retry(1),
        map((categories) => categories.map(normaliseCategory)),
      ),
  });
  /**
   * Undefined while loading and after a failure, which the category step tells apart by the
   * source.
   */
  protected readonly categories = computed(() =>
    this.categorySource.hasValue() ? this.categorySource.value() : undefined,
  );
  protected readonly selectedCategory = signal<RequestCategory | null>(null);
  protected readonly selectedSubcategory = signal<RequestSubcategory | null>(null);
  protected readonly selectedLocation = signal<RequestLocationOption | null>(null);
  protected readonly requestDescription = signal('');
  protected readonly requestFiles = signal<readonly File[]>([]);
  /** What is left of the files after the last look. */
  protected readonly attachedFiles = signal<readonly File[]>([]);
  /**
   * A request is private unless the citizen decides otherwise; describeRequest sends the opposite
   * of this as isPrivate.
   */
  protected readonly isPublicRequest = signal(false);
  protected readonly created = signal<CreateRequestResult | undefined>(undefined);

  private locationData: RequestLocation | null = null;
  /** Where the gateway keeps a file that it has already received. */
  private readonly uploaded = new WeakMap<File, readonly string[]>();

  protected readonly canProceed = computed(() => {
    switch (this.currentStep()) {
      case Step.Category:
        return !!this.selectedCategory();
      case Step.Subcategory:
        return !!this.selectedSubcategory();
      case Step.Location:
        return !!this.selectedLocation();
      case Step.RequestInfo:
        // One file that does not fit blocks the step, as does a description that is not valid.
        return (
          isDescriptionValid(this.requestDescription()) && !fitTogether(this.requestFiles()).includes(false)
        );
      default:
        return true;
    }
  });

  constructor() {
    // Every way of closing goes through one door, which is shut while the request is on its way.
    this.dialogRef.disableClose = true;
    // With disableClose set, the dialog no longer reacts to the backdrop or Escape by itself, so
    // both are passed to closeDialog. Here takeUntilDestroyed needs no argument, since the
    // constructor is an injection context.
    this.dialogRef
      .backdropClick()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.closeDialog());
    this.dialogRef
      .keydownEvents()
      .pipe(
        filter(({ key }) => key === 'Escape'),
        takeUntilDestroyed(),
      )
      .subscribe((event) => {
        event.preventDefault();
        this.closeDialog();
      });
  }

  protected closeDialog(): void {
    // The opener gets { refresh: true } once a request was created, and undefined when the citizen
    // gave up.
    if (!this.submitting()) this.dialogRef.close(this.created() && { refresh: true });
  }

  protected onCategorySelected(category: RequestCategory): void {
    // Must be compared before the new category is set. A subcategory belongs to its category and
    // goes with it; picking the same category again keeps it.
    if (category._id !== this.selectedCategory()?._id) this.selectedSubcategory.set(null);
    this.selectedCategory.set(category);
  }

  protected next(): void {
    if (!this.canProceed()) return;
    switch (this.currentStep()) {
      case Step.Category:
        // A category without subcategories goes straight from step 1 to step 3, and goBack skips
        // the same step on the way back.
        return this.show(this.selectedCategory()?.subCategories.length ? Step.Subcategory : Step.Location);
      case Step.Subcategory:
        return this.show(Step.Location);
      case Step.Location:
        return this.leaveLocation();
      case Step.RequestInfo:
        // The uploads read attachedFiles, so the choice is copied before the validation step
        // appears.
        this.attachedFiles.set(this.requestFiles());
        return this.show(Step.Validation);
      case Step.Validation:
        return this.submitRequest();
    }
  }

  protected goBack(): void {
    const step = this.currentStep();
    if (this.submitting()) return;
    if (step === Step.Category || step === Step.RequestSent) this.closeDialog();
    else if (step === Step.Location && !this.selectedCategory()?.subCategories.length)
      this.show(Step.Category);
    else this.show(step - 1);
  }

  private leaveLocation(): void {
    const choice = this.selectedLocation();
    const location = choice && prepareLocation(choice, this.organisation().address);
    // Going on without a place is allowed for the choice 'none'. For any other choice, a location
    // that cannot be prepared keeps the citizen on this step with a message.
    if (choice?.id === 'none') {
      this.selectedLocation.set(null);
    } else if (!location) {
      return this.messages.error(this.translate.instant('location-selection.dto-error-proceed'));
    }
    this.locationData = location ?? null;
    this.show(Step.RequestInfo);
  }

  private submitRequest(): void {
    // Set before anything is sent, the flag stops a second click from filing the request twice.
    if (this.submitting()) return;
    this.submitting.set(true);
    const session = this.sessions.hold();
    // The description is taken now, before the uploads, so that what is sent matches the moment of
    // submitting.
    const request = this.describeRequest();
    // Goes on when the citizen leaves meanwhile.
    this.uploadFiles(session)
      .pipe(
        switchMap((files) => session.send(this.service.createRequest({ ...request, files }))),
        session.whileHere(),
      )
      .subscribe({
        next: (created) => {
          // Cleared first, because closeDialog refuses to close as long as it is set.
          this.submitting.set(false);
          this.created.set(created);
          // The dialog may be gone by now, and then there is no step to render; a message tells of
          // the success instead.
          if (!this.destroyRef.destroyed) this.show(Step.RequestSent);
          else this.messages.customSuccess(this.translate.instant('request-sent.title'));
        },
        // The dialog stays on the validation step with its choices intact, so the citizen can
        // submit again.
        error: ({ status }: { status: number }) => {
          this.submitting.set(false);
          const text = errorTexts[status] ?? 'generic';
          this.messages.error(this.translate.instant(`create-request-dialog.errors.${text}`));
        },
      });
  }

  private describeRequest(): Omit<CreateRequestPayload, 'files'> {
    const subCategory = this.selectedSubcategory()?._id;
    return {
      description: this.requestDescription(),
      category: this.selectedCategory()?._id ?? '',
      ...(subCategory && { subCategory }),
      location: this.locationData,
      isPrivate: !this.isPublicRequest(),
    };
  }

  /** Emits the files' addresses in their order. A file that cannot be uploaded is named and left out. */
  private uploadFiles(session: Session): Observable<string[]> {
    const files = this.attachedFiles();
    // forkJoin of an empty array completes without emitting; the request would then never be
    // created and submitting would stay set.
    if (!files.length) return of([]);
    return forkJoin(files.map((file) => this.uploadFile(file))).pipe(
      map((answers) => {
        // The answers keep the order of the files. For a, b and c with b failing, they are [[x],
        // undefined, [z]]: b is named in the message and [x, z] is returned.
        const failed = files.filter((_, index) => !answers[index]).map(({ name }) => name);
        if (failed.length && session.isCitizenHere()) {
          const key = 'create-request-dialog.validate-information.file-upload-error';
          this.messages.error(this.translate.instant(key, { files: failed.join(', ') }));
        }
        return answers.flatMap((urls) => urls ?? []);
      }),
    );
  }

  private uploadFile(file: File): Observable<readonly string[] | undefined> {
    // When creating the request failed after the uploads, a new attempt reuses these addresses.
    // The key is the File object itself, so the same file picked anew is uploaded again.
    const known = this.uploaded.get(file);
    if (known) return of(known);
    return this.service.uploadFile(file).pipe(
      tap((urls) => this.uploaded.set(file, urls)),
      catchError((error) => {
        // Turned into undefined, since an error here would make forkJoin fail and lose the other
        // files. Nothing is remembered, so a later submission tries this file again.
        console.error('Error uploading file:', error);
        return of(undefined);
      }),
    );
  }

  /** The keyboard and whoever listens begin each step at its heading. */
  private show(step: Step): void {
    this.currentStep.set(step);
    // The new step's heading exists only after rendering. The injector is passed because this runs
    // from event handlers, outside an injection context.
    afterNextRender(
      () => {
        const heading = this.element.querySelector<HTMLElement>('.content h3');
        if (!heading) return;
        // A heading cannot take the focus by itself; -1 permits it from code and keeps the heading
        // out of the tab order.
        heading.tabIndex = -1;
        heading.focus({ preventScroll: true });
        // Focusing does not scroll, so the dialog's surface is put back to its top here.
        this.element.closest('.mat-mdc-dialog-surface')?.scrollTo({ top: 0, behavior: 'instant' });
      },
      { injector: this.injector },
    );
  }
}
