#!/bin/bash
# machine_sheet.sh SHEET.png ID...: the tiles, backdrops and symbols of these machines on one sheet.
set -e
content=$(dirname "$0")/../content sheet=$1 work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT
shift
for id; do
  for picture in "$content/pictures/slotsIcons/icon_$id.svg" "$content/packages/machines/$id/pictures/$id"/*.svg; do
    rsvg-convert -a -w 200 -h 200 "$picture" -o "$work/$id-$(basename "$picture" .svg).png"
  done
done
montage "$work"/*.png -background '#332255' -tile 11x -geometry 170x170+2+2 "$sheet"
