/** A list as viewers add them: every kind of entry, and most liberties that providers take. */
export function makePersonalText(origin: string) {
  // Full addresses stand beside paths from the root and a picture path relative to the list
  // (`../art/`), so a reader has to resolve them against the list's own address. One logo has no
  // quotes, one title begins with `#`, `Cumbre 2` has no file ending, and the last address has no
  // `#EXTINF` line. The line breaks become CRLF at the end, so splitting at `\n` alone leaves a
  // `\r` on each address.
  return `#EXTM3U
#EXTINF:-1 tvg-id="plaza" tvg-logo="${origin}/art/plaza-logo.png" group-title="General",Plaza TV
#EXTVLCOPT:http-referrer=${origin}/
#EXTVLCOPT:http-user-agent=Sample/1.0
${origin}/tv/plaza.m3u8
#EXTINF:-1 tvg-id="ribera" tvg-logo="../art/ribera-logo.png" group-title="General",Ribera TV
/tv/ribera.m3u8
#EXTINF:-1 tvg-name="Mirador TV" group-title="General",#channel
${origin}/tv/mirador.m3u8
#EXTINF:-1 tvg-logo=${origin}/art/cumbre-logo.png group-title="Deportes",Cumbre Deportes
${origin}/live/personal/demo/11.m3u8
#EXTINF:-1 group-title="Deportes",Cumbre 2
${origin}/personal/demo/12
#EXTINF:-1 tvg-logo="${origin}/art/onda-clara-logo.png" group-title="Radio",Onda Clara
${origin}/radio/onda-clara.m3u8
#EXTINF:-1 tvg-logo="${origin}/art/tu-nadie-mas-poster.png" group-title="Drama",Tú, nadie más
${origin}/movie/personal/demo/21.mp4
#EXTINF:-1 tvg-logo="${origin}/art/la-travesia-poster.png" group-title="Acción",La travesía (2021)
${origin}/movie/personal/demo/22.mp4
#EXTINF:-1 tvg-logo="${origin}/art/calle-mayor-poster.png" group-title="Series",Calle Mayor S01E01
${origin}/series/personal/demo/31.mp4
#EXTINF:-1 tvg-logo="${origin}/art/calle-mayor-poster.png" group-title="Series",Calle Mayor S01E02
${origin}/series/personal/demo/32.mp4
${origin}/tv/sin-datos.m3u8
`.replaceAll('\n', '\r\n')
}
