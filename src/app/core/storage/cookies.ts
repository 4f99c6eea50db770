/** Partner sites read these cookies, so they travel to other sites too. */
const rules = 'path=/; secure; samesite=none';

export function setCookie(name: string, value: string): void {
  document.cookie = `${name}=${encodeURIComponent(value)}; ${rules}`;
}

export function removeCookie(name: string): void {
  document.cookie = `${name}=; max-age=0; ${rules}`;
}
