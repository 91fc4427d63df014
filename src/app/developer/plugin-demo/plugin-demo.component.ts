/*
 * Loads the plug-in named by the route's `id` and renders the component type it yields. Until then
 * `plugin` is null and the outlet stays empty; a failed load fills `failure` instead.
 */
import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, signal, type Type } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { PluginLoaderService } from '@core/plugins/plugin-loader.service';

/** Shows one plug-in by itself, for those who build it. */
@Component({
  selector: 'app-plugin-demo',
  imports: [NgComponentOutlet],
  template: `
    <main class="page">
      @if (failure(); as message) {
        <p role="alert">{{ message }}</p>
      }
      <ng-container [ngComponentOutlet]="plugin()" />
    </main>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PluginDemoComponent {
  protected readonly plugin = signal<Type<unknown> | null>(null);
  protected readonly failure = signal('');

  constructor() {
    const loader = inject(PluginLoaderService);
    const id = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
    void this.show(() => loader.load(id));
  }

  /**
   * Takes a function, not a promise, so that an error thrown by the call itself reaches the same
   * `catch` as a rejection.
   */
  private async show(load: () => Promise<unknown>): Promise<void> {
    try {
      this.plugin.set((await load()) as Type<unknown>);
    } catch (error) {
      this.failure.set(String(error));
    }
  }
}
