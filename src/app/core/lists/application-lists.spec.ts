import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { SubnavService } from '../page/subnav-service';
import { ApplicationLists } from './application-lists';
import { applicationListsInterceptor } from './application-lists-interceptor';
import { InterRelationshipService } from './personal-lists';

describe('the lists of the application', () => {
  beforeEach(() =>
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(withInterceptors([applicationListsInterceptor])),
        provideHttpClientTesting(),
      ],
    }),
  );

  it('are answered inside the application, each time anew', async () => {
    const read = () =>
      firstValueFrom(TestBed.inject(InterRelationshipService).getInterRelationshipList());
    (await read()).length = 0;
    expect((await read()).map(({ name }) => name)).toContain('Spouse');
    const { subMenuOptions } = await firstValueFrom(TestBed.inject(SubnavService).getSubnavData());
    expect(subMenuOptions[0].route).toBe('profile');
  });

  it('leave other names to the network, and a failure there gives an empty list', async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    const rows = firstValueFrom(TestBed.inject(ApplicationLists).read('toString'));
    const http = TestBed.inject(HttpTestingController);
    const call = await vi.waitFor(() => http.expectOne('api/toString'));
    call.flush('', { status: 404, statusText: 'Not Found' });
    expect(await rows).toEqual([]);
  });
});
