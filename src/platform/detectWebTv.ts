const TELEVISIONS =
  /SmartTV|SMART-TV|GoogleTV|HbbTV|Tizen|Web0S|webOS|CrKey|AFTB|AFTM|AFTT|AFTS|AFTSS|BRAVIA|Roku|TVSDK|MiTV|NetCast|NETTV|Apple TV|Opera TV|SMART-BD|TV;|\bTV\b|Living Room|AFT\b/i

export function detectWebTv(userAgent: unknown = ''): boolean {
  return typeof userAgent === 'string' && TELEVISIONS.test(userAgent)
}
