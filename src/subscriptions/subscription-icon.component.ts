import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

const icons = [
  { word: 'LEISURE', icon: 'icon-activities', colour: '#f4b400' },
  { word: 'LIBRARY', icon: 'icon-biblio', colour: '#6ab547' },
  { word: 'POOL', icon: 'icon-pool', colour: '#39add7' },
  { word: 'TENNIS', icon: 'icon-tennis', colour: '#ffea00' },
  { word: 'PARC', icon: 'icon-outdoors-tree-valley', colour: '#4b1414' },
  { word: 'OTHER', icon: 'icon-grid', colour: '#000' },
];
const unknown = { icon: '', colour: '#666' };

/** Residents' and visitors' plans of one kind share an icon. */
@Component({
  selector: 'app-subscription-icon',
  template: `<span [class]="look().icon" [style.color]="look().colour" aria-hidden="true"></span>`,
  styles: `
    :host,
    span {
      display: block;
      flex: none;
      width: 25px;
      height: 25px;
      font-size: 25px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SubscriptionIconComponent {
  readonly category = input.required<string>();
  protected readonly look = computed(
    () => icons.find(({ word }) => this.category().includes(word)) ?? unknown,
  );
}
