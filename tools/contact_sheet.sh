#!/bin/bash
# Draws all SVG pictures of a folder on one sheet, each with its name, to judge them side by side.
# Usage: tools/contact_sheet.sh FOLDER [SHEET.png] [CELL]       needs rsvg-convert (librsvg2-bin)
set -euo pipefail

folder=$1
sheet=${2:-contact_sheet.png}
cell=${3:-220}
columns=8

pictures=("$folder"/*.svg)
count=${#pictures[@]}
columns=$((count < columns ? count : columns))
width=$((columns * cell))
height=$(((count + columns - 1) / columns * (cell + 24)))

{
  echo "<svg xmlns='http://www.w3.org/2000/svg' width='$width' height='$height'>"
  echo "<rect width='100%' height='100%' fill='#4a1590'/>"
  for i in "${!pictures[@]}"; do
    x=$((i % columns * cell + 8))
    y=$((i / columns * (cell + 24) + 8))
    # Never larger than its natural size, so that its edges look as they will in the game.
    picture=$(rsvg-convert "${pictures[i]}" | base64 -w0)
    read -r w h < <(base64 -d <<< "$picture" | od -An -tu1 -j16 -N8 | awk '{print $3 * 256 + $4, $7 * 256 + $8}')
    room=$((cell - 16))
    fit=$((w > room || h > room ? room : (w > h ? w : h)))
    echo "<image x='$((x + (room - fit) / 2))' y='$((y + (room - fit) / 2))' width='$fit' height='$fit' href='data:image/png;base64,$picture'/>"
    echo "<text x='$x' y='$((y + cell))' font-size='13' font-family='sans-serif' fill='#ffe9a3'>$(basename "${pictures[i]}" .svg)</text>"
  done
  echo '</svg>'
} | rsvg-convert --unlimited -o "$sheet"
