/*
 * Checks that a running carousel takes in new slides and options without building its content
 * anew. A small page component holds both as signals and hands each slide to a card through a
 * template, so the test need only set the signals and wait.
 */
import { ChangeDetectionStrategy, Component, input, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { GaService } from '@core/services/analytics/ga.service';
import { provideTranslateService } from '@ngx-translate/core';
import { CarouselComponent, type CarouselOptions } from './carousel.component';

@Component({
  selector: 'app-card',
  template: '{{ text() }}',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class CardComponent {
  readonly text = input.required<string>();
}

@Component({
  imports: [CardComponent, CarouselComponent],
  template: `
    <ng-template #card let-slide="slide"><app-card [text]="slide" /></ng-template>
    <app-carousel [slides]="slides()" [template]="card" [options]="options()" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class PageComponent {
  readonly slides = signal(['Library', 'Market']);
  readonly options = signal<CarouselOptions>({});
}

it('shows new slides and follows new options, with the components that are there', async () => {
  // The analytics service is an empty object, which will do as long as nothing calls a method on
  // it.
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: GaService, useValue: {} }],
  });
  const fixture = TestBed.createComponent(PageComponent);
  await fixture.whenStable();
  const element: HTMLElement = fixture.nativeElement;
  const cards = () => [...element.querySelectorAll('app-card')];
  const [first] = cards();

  // Going from two slides to three changes the count as well as the texts.
  fixture.componentInstance.slides.set(['Bibliothèque', 'Marché', 'Budget']);
  fixture.componentInstance.options.set({ showArrowControl: false });
  await fixture.whenStable();
  expect(cards().map(({ textContent }) => textContent)).toEqual(['Bibliothèque', 'Marché', 'Budget']);
  // Compares the DOM node itself: the first card must have received new text, not been replaced.
  expect(cards()[0]).toBe(first);
  expect(element.querySelector('.hidden-arrows')).not.toBeNull();
});
