import { completed } from './settings';

it('goes on from each address, however the operator ends it', () => {
  for (const end of ['', '/']) {
    const given = {
      backOfficeUrl: `https://back.example${end}`,
      cswSiteUrl: `https://clients.example/site${end}`,
      webAuthOrigin: `https://partners.example${end}`,
    };
    expect(completed(given)).toMatchObject({
      backOfficeUrl: 'https://back.example/',
      cswSiteUrl: 'https://clients.example/site/',
      webAuthOrigin: 'https://partners.example',
    });
  }
  // The portal's own host.
  expect(completed({ backOfficeUrl: '' }).backOfficeUrl).toBe('');
});
