import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  type OnInit,
  output,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import type { Vehicle } from '@features/parking';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { FormSelectComponent } from '@shared/forms/select/form-select.component';
import { map, startWith } from 'rxjs';

type Choice = string | Vehicle;

const all = 'all';

/**
 * Chooses one of a few: a status or a category, for which "all" stands too, a way to pay, or a vehicle to add,
 * after which the field offers the next.
 */
@Component({
  selector: 'app-vesk-select-permit',
  imports: [FormSelectComponent, ReactiveFormsModule, TranslatePipe],
  template: `
    <app-form-select
      disableMessages
      [formControl]="selected"
      [hideLabel]="permitDetail()"
      [label]="'user-permit.' + texts().label | translate"
      [placeholder]="'user-permit.' + texts().placeholder | translate"
      [options]="shownOptions()"
      (change)="select($event)"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VeskSelectPermitComponent implements OnInit {
  readonly applyNewPermit = input(false, { transform: booleanAttribute });
  readonly paymentType = input(false, { transform: booleanAttribute });
  readonly permitDetail = input(false, { transform: booleanAttribute });
  readonly options = input.required<readonly Choice[]>();
  readonly selectChange = output<Choice>();

  private readonly translate = inject(TranslateService);
  private readonly showAll = toSignal(
    this.translate.onLangChange.pipe(
      startWith(undefined),
      map(() => this.translate.instant('user-permit.showAll') as string),
    ),
    { initialValue: '' },
  );

  protected readonly selected = new FormControl<Choice | null>(null);

  protected readonly texts = computed(() => {
    if (this.permitDetail()) return { label: 'choseVehicle', placeholder: 'choseVehicle' };
    if (this.paymentType()) return { label: 'paymentType', placeholder: 'choisiType' };
    return { label: this.applyNewPermit() ? 'zones' : 'permitStatus', placeholder: 'showAll' };
  });
  private readonly offersAll = computed(() => !this.paymentType() && !this.permitDetail());
  protected readonly shownOptions = computed(() => [
    ...(this.offersAll() ? [{ value: all, label: this.showAll() }] : []),
    ...this.options().map((value) => ({ value, label: this.labelOf(value) })),
  ]);

  ngOnInit(): void {
    if (this.offersAll()) this.selected.setValue(all);
  }

  protected select(choice: Choice | null): void {
    if (choice === null) return;
    this.selectChange.emit(choice);
    if (this.permitDetail()) queueMicrotask(() => this.selected.reset());
  }

  private labelOf(choice: Choice): string {
    if (typeof choice === 'string') return choice;
    return [choice.make, choice.model, choice.year, choice.plate].join(' ');
  }
}
