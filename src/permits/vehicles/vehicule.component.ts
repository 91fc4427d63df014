/*
 * Shows the vehicles of the signed-in citizen and carries out what the list, the inline form and
 * the dialogs ask for. Each change takes one path: it is put into the `loaded` resource at once,
 * handed to the service as a write, and followed until the last open write ends, when the list is
 * read again. What a failed write contained is kept as a draft for the next form. Deletion first
 * consults the vehicle ids on the citizen's permits.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  type ElementRef,
  inject,
  Injector,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { rxResource, toObservable, takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatDialog } from '@angular/material/dialog';
import { injectReport } from '@core/services/analytics/report';
import { Sessions } from '@core/services/auth/session';
import { MessageService } from '@core/services/message/message.service';
import { injectMediaQuery } from '@core/services/screen/media-query';
import { selectOrganisation } from '@core/store/global/global.selectors';
import { selectProfileId } from '@core/store/user/user.selectors';
import type { Vehicle } from '@features/parking';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import {
  catchError,
  filter,
  finalize,
  map,
  type Observable,
  of,
  shareReplay,
  skip,
  switchMap,
  take,
  tap,
} from 'rxjs';

import { permitsOf, vehicleIds } from '../permit-rules';
import { MyPermitService } from '../services/my-permit.service';
import { VehiculeService } from '../services/vehicule.service';
import { PermitDialogFailComponent } from './dialogs/permit-dialog-fail.component';
import {
  type VehicleDialogData,
  type VehicleDialogResult,
  VehicleView,
  VehiculeModalComponent,
} from './dialogs/vehicule-modal.component';
import { AddEditVehiculeComponent } from './edit/add-edit-vehicule.component';
import { VehicleListComponent } from './list/vehicle-list.component';
import { arrangeLike, changeVehicle, type VehicleChange } from './vehicle-changes';

/**
 * The citizen's vehicles. A change shows at once and is sent; then the list is read again, for the numbers that the
 * vendor gives and for what other devices have changed.
 */
@Component({
  selector: 'app-vehicule',
  imports: [AddEditVehiculeComponent, LoadStateComponent, TranslatePipe, VehicleListComponent],
  templateUrl: './vehicule.component.html',
  styleUrl: './vehicule.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VehiculeComponent {
  /**
   * afterNextRender() is called from a subscription, outside the injection context, and needs it
   * passed in.
   */
  private readonly injector = inject(Injector);
  private readonly heading = viewChild.required<ElementRef<HTMLElement>>('heading');
  private readonly store = inject(Store);
  private readonly dialog = inject(MatDialog);
  private readonly sessions = inject(Sessions);
  private readonly messages = inject(MessageService);
  private readonly vehicules = inject(VehiculeService);
  private readonly permits = inject(MyPermitService);
  private readonly report = injectReport('Vehicules');

  private readonly organisation = this.store.selectSignal(selectOrganisation);
  private readonly userId = this.store.selectSignal(selectProfileId);
  /** Whose vehicles they are, and where their permits are. */
  private readonly owner = computed(
    () => {
      // Undefined until both the citizen and the town are known, which keeps the resource from
      // loading. The comparison below leaves out the tag, so a new tag alone does not read the
      // list again.
      const { name, tag } = this.organisation();
      return this.userId() && name ? { user: this.userId(), name, tag } : undefined;
    },
    { equal: (one, other) => one?.user === other?.user && one?.name === other?.name },
  );

  protected readonly loaded = rxResource({
    params: this.owner,
    stream: ({ params }) => this.vehicules.getVehicules(params.user),
  });
  /**
   * Reading value() of a resource in its error state throws, so hasValue() has to be asked first.
   */
  protected readonly vehicleslist = computed(() => (this.loaded.hasValue() ? this.loaded.value() : []));
  /** A vehicle without a number can't be named to the vendor yet. */
  protected readonly isLocked = computed(() => this.vehicleslist().some(({ id = 0 }) => id < 1));

  protected readonly isNarrow = injectMediaQuery('(max-width: 600px)');
  /** What the inline form shows in place of the list; `vehicle` is absent for a new one. */
  protected readonly editVehicule = signal<{ vehicle?: Vehicle; draft?: Vehicle } | undefined>(undefined);
  /** What the vendor did not take: the next form for that vehicle, or for a new one, begins with it. */
  private draft?: Vehicle;

  private readonly vehiclesOnPermits = toObservable(this.owner).pipe(
    filter(Boolean),
    switchMap(({ user, name }) => {
      // getPermits() takes no arguments: both fields must be set before it is called.
      this.permits.nuvikID = user;
      this.permits.organisation = name;
      return this.permits.getPermits().pipe(
        map((answer) => permitsOf(answer).flatMap(({ fVehicules }) => vehicleIds(fVehicules))),
        catchError(() => of<string[]>([])),
      );
    }),
    shareReplay(1),
  );
  /**
   * Writes still under way; the list is read again when this returns to 0.
   */
  private writes = 0;

  constructor() {
    // Subscribed at once so that the ids are usually there before the first deletion; shareReplay
    // hands them to delete() without another request.
    this.vehiclesOnPermits.pipe(takeUntilDestroyed()).subscribe();
    // List and form take each other's place, and with it the focus.
    toObservable(this.editVehicule)
      .pipe(skip(1), takeUntilDestroyed())
      .subscribe(() =>
        afterNextRender(() => this.heading().nativeElement.focus(), { injector: this.injector }),
      );
    // Depends on the owner alone. Without untracked(), the organisation that reportVisit() reads
    // would be tracked too, and a change of its tag would report a second visit.
    effect(() => {
      if (this.owner()) untracked(() => this.reportVisit('Vehicules_Listings_Visited', 'Listings'));
    });
  }

  protected add(): void {
    // A narrow page uses the inline form, opened without a vehicle; save() then treats the answer
    // as an addition.
    if (this.isNarrow()) return this.edit();
    const draft = this.takeDraft();
    this.reportVisit('Vehicules_Adding_Visited', 'Adding');
    this.openDialog({ value: VehicleView.Add, vehicle: draft }).subscribe(({ make, model, year, plate }) => {
      this.report('Vehicules_Added', 'Vehicules Added', { city: this.organisation().tag });
      this.append({ make, model, year, plate, favorite: 0 });
    });
  }

  protected edit(vehicle?: Vehicle): void {
    this.editVehicule.set({ vehicle, draft: this.takeDraft(vehicle?.id) });
  }

  protected reorder(vehicles: readonly Vehicle[]): void {
    this.saveList(arrangeLike(vehicles));
  }

  protected toggleStar(starred: Vehicle): void {
    // Taking a star away leaves the other vehicles as they are; giving one clears theirs, through
    // changeVehicle().
    const favorite = starred.favorite === 1 ? 0 : 1;
    this.saveList(changeVehicle(starred.id, { favorite }));
    const { model, plate, year, make: brand } = starred;
    if (favorite) this.report('Vehicule_Starred', 'Vehicule Starred', { model, plate, year, brand });
  }

  protected delete(vehicle: Vehicle): void {
    // Waits for the permit ids if they are still being read. A failed read counts as an empty
    // list, and the confirmation opens.
    this.vehiclesOnPermits.pipe(take(1)).subscribe((ids) => {
      // The ids on permits are texts, those of vehicles are numbers.
      if (ids.includes(String(vehicle.id))) {
        this.dialog.open(PermitDialogFailComponent, {
          width: '36.25rem',
          maxWidth: '90vw',
          autoFocus: false,
        });
        return;
      }
      this.openDialog({ value: VehicleView.Delete, vehicle }).subscribe(({ id }) => {
        if (id === undefined) return;
        // The inline form may be showing this very vehicle, so the list has to come back in its
        // place.
        this.editVehicule.set(undefined);
        this.change(
          this.vehicleslist().filter((other) => other.id !== id),
          this.vehicules.deleteVehicule(id),
        );
      });
    });
  }

  /** What the inline form answers about a vehicle, new or known. */
  protected save(typed: Omit<Vehicle, 'id' | 'order'>): void {
    // Read before the signal is cleared, as it tells an edit from an addition.
    const edited = this.editVehicule()?.vehicle;
    this.editVehicule.set(undefined);
    if (!edited) return this.append(typed);
    // Keeps just the fields that differ from what the form was opened with. With a new plate,
    // `changes` is the plate alone, so a make changed on another device survives. An unchanged
    // star must stay out as well: sent along as 1, it would take the star from a vehicle that got
    // it elsewhere meanwhile.
    const shown = new Map<string, unknown>(Object.entries(edited));
    const changes = Object.fromEntries(
      Object.entries(typed).filter(([name, value]) => shown.get(name) !== value),
    );
    this.saveList(changeVehicle(edited.id, changes), { ...edited, ...typed });
  }

  private takeDraft(id?: number): Vehicle | undefined {
    const { draft } = this;
    // A draft for another vehicle stays where it is. Two missing ids match, which is how the draft
    // of a new vehicle is found.
    if (draft?.id !== id) return undefined;
    this.draft = undefined;
    return draft;
  }

  private append(vehicle: Omit<Vehicle, 'id' | 'order'>): void {
    // The new vehicle goes last: with three in the list, places 0 to 2 are taken and it gets 3.
    const added = { ...vehicle, order: this.vehicleslist().length };
    // The added vehicle has no id to be starred by, so the others give up their star first, in a
    // write of its own. The list read in the next line already shows them without it.
    if (vehicle.favorite) this.saveList(changeVehicle(undefined, { favorite: 1 }));
    this.change([...this.vehicleslist(), added], this.vehicules.addVehicule(added), added);
  }

  private saveList(change: VehicleChange, typed?: Vehicle): void {
    // The change is a function and is applied twice: here to the list on screen, and by the
    // service to the list it reads just before sending.
    this.change(change(this.vehicleslist()), this.vehicules.updateVehicule(change), typed);
  }

  private change(vehicles: Vehicle[], write: Observable<unknown>, typed?: Vehicle): void {
    this.loaded.set(vehicles);
    // `typed` is passed along where a form was filled in, so that a failure does not lose the
    // text. A star, a new order or a deletion leaves no draft.
    this.follow(typed ? write.pipe(tap({ error: () => (this.draft = typed) })) : write);
  }

  private follow(write: Observable<unknown>): void {
    this.writes += 1;
    write
      .pipe(
        finalize(() => {
          // Runs whether the write succeeds, fails or is unsubscribed. With two writes open, the
          // first end leaves 1 and reads nothing, since a list read then could wipe the change
          // still pending from the screen. The second end reads the list, which also takes back a
          // change that failed.
          this.writes -= 1;
          if (!this.writes) this.loaded.reload();
        }),
        this.sessions.hold().whileHere(),
      )
      .subscribe({ error: (failure: unknown) => this.messages.failure(failure) });
  }

  private openDialog(data: VehicleDialogData) {
    return this.dialog
      .open<VehiculeModalComponent, VehicleDialogData, VehicleDialogResult>(VehiculeModalComponent, { data })
      .afterClosed()
      .pipe(
        filter((result) => result?.event === 'Save'),
        map(({ data: vehicle }) => vehicle),
      );
  }

  private reportVisit(name: string, page: string): void {
    this.report(name, `Vehicules ${page} Page Visited`, { city: this.organisation().tag });
  }
}
