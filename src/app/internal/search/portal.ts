/** Where staff look for users: "CSW" is the clients' portal, "ESW" that of the employees. */
export type Portal = 'CSW' | 'ESW';
