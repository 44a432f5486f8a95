/** A device may set its clock back. What lies ahead of it then counts as long past, or it would block for hours. */
export function msSince(at: number): number {
  const passed = Date.now() - at
  return passed < 0 ? Number.POSITIVE_INFINITY : passed
}
