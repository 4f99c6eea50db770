import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Slide } from './slide';

it.each([
  [40, '0.4'],
  ['40', '0.4'],
  [0, '0.15'],
  ['0', '0.15'],
  ['', '0.15'],
])('shows the picture of an advertisement with the opacity %j as %s', async (imgOpacity, shown) => {
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  const fixture = TestBed.createComponent(Slide);
  const slide = { img: btoa('data:,'), imgOpacity, desc: '', url: '', urlTarget: '' };
  fixture.componentRef.setInput('of', { ...slide, urlDisplayName: '' });
  await fixture.whenStable();
  const picture = (fixture.nativeElement as HTMLElement).querySelector('img')!;
  expect(picture.style.opacity).toBe(shown);
});
