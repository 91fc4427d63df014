/*
 * Tests how dates are read and written, with the adapter taken from the same providers that
 * components use.
 */
import { TestBed } from '@angular/core/testing';
import { DateAdapter } from '@angular/material/core';
import { provideTranslateService } from '@ngx-translate/core';
import { provideAppDates } from './app-date-adapter';

describe('AppDateAdapter', () => {
  let adapter: DateAdapter<Date>;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideTranslateService(), provideAppDates()] });
    adapter = TestBed.inject<DateAdapter<Date>>(DateAdapter);
  });

  // Months count from 0 in the expected dates, so 4 is May. '1990/02/31' would roll over to 3
  // March, and that change of month is what gives null.
  it.each([
    ['2024/05/07', new Date(2024, 4, 7)],
    [' 2024/02/29 ', new Date(2024, 1, 29)],
    ['2023/02/29', null],
    ['1990/02/31', null],
    ['1990/13/01', null],
    ['1990/00/10', null],
    ['1990', null],
    ['1990/2/3', null],
    ['1990/02/0', null],
    ['02/03/1990', null],
    ['', null],
  ])('reads the typed text "%s"', (text, date) => {
    expect(adapter.parse(text, 'YYYY/MM/DD')).toEqual(date);
  });

  // The pattern asks for month and year, yet the whole date is written.
  it('shows a stored day as that day in every time zone', () => {
    const date = adapter.deserialize('1990-02-03');
    expect(date && adapter.format(date, 'MM YYYY')).toBe('1990/02/03');
  });

  // The Date constructor would take the year 90 for 1990; setFullYear() does not.
  it('keeps a year before 100 as typed', () => {
    expect(adapter.parse('0090/01/01', '')?.getFullYear()).toBe(90);
  });
});
