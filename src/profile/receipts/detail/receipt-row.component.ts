import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** A line of a receipt: what it tells on the left, its value on the right. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- a list of terms allows no other element
  selector: 'div[appReceiptRow]',
  template: `
    <dt>{{ label() }}</dt>
    <dd><ng-content /></dd>
  `,
  styles: `
    @use 'mixins';

    :host {
      @include mixins.words-and-figure;

      align-items: flex-start;
      padding-block: 4px;
    }

    /* An amount never breaks; a very long word does. */
    dd {
      max-width: 70%;
      margin-left: auto;
      overflow-wrap: break-word;
      font-weight: 700;
      text-align: right;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReceiptRowComponent {
  readonly label = input.required<string>({ alias: 'appReceiptRow' });
}
