import { type OnDestroy, Pipe, type PipeTransform } from '@angular/core';

/** Shows a file that is only on this device; its address lives as long as the element that shows it. */
@Pipe({ name: 'objectUrl' })
export class ObjectUrlPipe implements PipeTransform, OnDestroy {
  private url?: string;

  transform(file: Blob): string {
    this.ngOnDestroy();
    return (this.url = URL.createObjectURL(file));
  }

  ngOnDestroy(): void {
    if (this.url) URL.revokeObjectURL(this.url);
  }
}
