#!/bin/sh
# Makes the sample clips anew with ffmpeg. MPEG-TS files are named .mpegts here, because .ts would be taken for code.
set -eu
cd "$(dirname "$0")"
rm -f ./*.mpegts ./*.m3u8 ./*.mp4 ./*.mkv

ff="ffmpeg -nostdin -loglevel error -y"
video="-c:v libx264 -preset veryfast -profile:v baseline -pix_fmt yuv420p"
hls="-f hls -hls_time 4 -hls_list_size 0"

$ff -f lavfi -i testsrc2=s=320x180:r=12 -f lavfi -i sine=440:r=22050 -t 60 $video -b:v 60k -g 24 -sc_threshold 0 \
  -c:a aac -b:a 24k $hls -hls_segment_filename tv%02d.mpegts tv.m3u8
$ff -f lavfi -i sine=330:r=22050 -t 59.9 -c:a aac -b:a 24k $hls -hls_segment_filename radio%02d.mpegts radio.m3u8
$ff -f lavfi -i color=navy:s=160x90:r=5 -f lavfi -i sine=220:r=16000 -t 600 $video -crf 40 -g 25 -c:a aac -b:a 16k \
  -movflags +faststart film.mp4
$ff -i film.mp4 -c copy film.mkv
