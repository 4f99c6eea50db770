/*
 * Keeps divisions in a signal and answers reads and writes from it after 600 ms, so callers go
 * through a waiting state.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Service, signal } from '@angular/core';
import { map, type Observable, timer } from 'rxjs';

export interface Division {
  code: string;
  description: string;
}

/** Answers as the back office does. The code "010" is refused; for "LOST" the answer gets lost. */
@Service()
export class SampleDivisions {
  readonly all = signal<Division[]>([
    { code: 'NORTH', description: 'Northern Plants' },
    { code: 'SOUTH', description: 'Southern Plants' },
  ]);

  /**
   * The list is searched when the timer fires, so a change stored in the meantime is found.
   */
  get(code: string): Observable<Division> {
    return timer(600).pipe(map(() => this.all().find((division) => division.code === code)!));
  }

  set(changed: Division) {
    return timer(600).pipe(
      map(() => {
        const { code } = changed;
        // A refusal arrives as an ordinary value with `errorMessage`, not as an error, and leaves
        // the list as it was.
        if (code === '010') {
          return { errorMessage: ['Division code 010 exists already.', 'Choose another code.'] };
        }
        // The changed division goes to the end: saving NORTH leaves SOUTH, NORTH.
        const others = this.all().filter((division) => division.code !== code);
        this.all.set([...others, changed]);
        // Thrown after the list is set, so the caller gets a 504 though the division is stored.
        if (code === 'LOST') throw new HttpErrorResponse({ status: 504 });
        return { recordUpdateStatus: [`Division ${code} is saved.`] };
      }),
    );
  }
}
