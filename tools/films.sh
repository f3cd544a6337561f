#!/usr/bin/env bash
# Makes the films that the stand-in server shows: a ride into a drawn picture, with a tune.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."
command -v ffmpeg rsvg-convert >/dev/null || { echo "It takes ffmpeg and librsvg2-bin."; exit 1; }
mkdir -p content/films

# film PICTURE TUNE
film() {
  local seconds=8 rate=20 picture
  picture=$(mktemp --suffix .png)
  rsvg-convert -w 2560 "content/pictures/Desk/$1.svg" -o "$picture"
  ffmpeg -v error -y -i "$picture" -i "content/sounds/$2.ogg" -filter_complex \
    "[0]zoompan=z='1+0.25*on/($seconds*$rate)':x='(iw-iw/zoom)/2':y='(ih-ih/zoom)*0.6':d=$((seconds * rate)):s=960x540:fps=$rate;[1]afade=out:st=$((seconds - 2)):d=2" \
    -t "$seconds" -c:v libx264 -preset veryslow -crf 27 -pix_fmt yuv420p -c:a aac -b:a 64k -ac 1 -map_metadata -1 \
    -fflags +bitexact -movflags +faststart "content/films/$1.mp4"
  rm "$picture"
}

film video_coins Story/intro
film video_wins Lounge/rooms
film video_album Story/intro
