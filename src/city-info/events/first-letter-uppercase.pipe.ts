import { Pipe, type PipeTransform } from '@angular/core';

@Pipe({ name: 'firstLetterUppercase' })
export class FirstLetterUppercasePipe implements PipeTransform {
  transform(value: unknown): string {
    const text = typeof value === 'string' ? value.trim() : '';
    return text.charAt(0).toUpperCase() + text.slice(1);
  }
}
