/** Where staff look for users: "CSW" is the clients' portal, "ESW" that of the employees. */
export type Portal = 'CSW' | 'ESW';

export function toPortal(code: unknown): Portal | undefined {
  return code === 'CSW' || code === 'ESW' ? code : undefined;
}
