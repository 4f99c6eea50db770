/*
 * Checks the form into which `completed` brings addresses, and what `tellWhatIsMissing` reports.
 * The first test passes in its own values; the second changes the shared `settings` object and has
 * to put it back.
 */
import { completed, settings, tellWhatIsMissing } from './settings';

it('goes on from each address, however the operator writes it', () => {
  for (const end of ['', '/']) {
    const given = {
      backOfficeUrl: `https://back.example${end}`,
      cswSiteUrl: `https://clients.example/site${end}`,
      webAuthOrigin: `https://partners.example${end}`,
    };
    // Folders end in one "/" and origins in none, whichever way they were given.
    expect(completed(given)).toMatchObject({
      backOfficeUrl: 'https://back.example/',
      cswSiteUrl: 'https://clients.example/site/',
      webAuthOrigin: 'https://partners.example',
    });
  }
  const hostsAlone = {
    cswSiteUrl: 'clients.example',
    webAuthOrigin: ' partners.example/ ',
    timeVendorDomain: 'https://time.example/',
  };
  expect(completed(hostsAlone)).toMatchObject({
    cswSiteUrl: 'https://clients.example/',
    webAuthOrigin: 'https://partners.example',
    timeVendorDomain: 'time.example',
  });
  // The portal's own host.
  expect(completed({ backOfficeUrl: '' }).backOfficeUrl).toBe('');
});

it('names to the operator what is missing', () => {
  const told = vi.spyOn(console, 'error').mockReturnValue();
  const phones = { clientSupportPhone: '800-555-0142', serviceCenterPhone: '800-555-0187' };
  Object.assign(settings, phones);
  tellWhatIsMissing();
  // Restored before the expectation, so that a failure leaves no phone numbers behind.
  Object.assign(settings, { clientSupportPhone: '', serviceCenterPhone: '' });
  // One message names the three still empty, in the order of `needed`.
  expect(told.mock.calls).toEqual([
    [expect.stringMatching(/: cswSiteUrl, webAuthOrigin, timeVendorDomain\.$/)],
  ]);
});
