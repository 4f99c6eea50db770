// Shared with the development back office, so this file imports nothing.

/**
 * Whether one of the patterns opens the route. A pattern is a route as the menu access profile lists
 * it, `:name` standing for any one part: `/client/payroll/analytics/invoice/:invoiceId`.
 */
export function matchesRoute(patterns: readonly string[], route: string): boolean {
  const parts = partsOf(route);
  return (
    parts.length > 0 &&
    patterns.some((pattern) => {
      const wanted = partsOf(pattern);
      return (
        wanted.length === parts.length &&
        wanted.every((part, i) => part.startsWith(':') || part === parts[i])
      );
    })
  );
}

/** Whether the path is the section's own or lies below it. */
export function isWithin(path: string, section: string): boolean {
  return path === section || path.startsWith(`${section}/`);
}

function partsOf(route: string): string[] {
  return route.split('/').filter(Boolean);
}
