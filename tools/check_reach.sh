#!/usr/bin/env bash
# check_reach.sh FOLDER: every pop-up and scene of content/ comes up in some journey. Each journey has written into the
# folder which templates it has met. One on which others are built needs no journey of its own.
set -euo pipefail
cd "$(dirname "$0")/.."

opened_by_nothing='Example|Prefab/popups/(About|BugReport|InformationPopup|LeaderboardInfoPopup)'

names() { sed 's/&amp;/\&/' | tr '[:upper:]' '[:lower:]' | sort -u; }
popups() { xargs grep -hoP "^$1<popup [^>]*?\bname=\"\K[^\"]+"; }
screens=$(
  find content -path '*/templates/*.xml' | popups ''
  grep -rl '^<templates' content | popups '  '
  find content -path '*/scenes/*.xml' -printf 'scenes/%f\n' | sed 's/\.xml$//'
)
bases=$(grep -rhoP '\b(?!name=)\w+="\K[^"]+' content --include='*.xml')
missing=$(comm -23 <(grep -vxE "$opened_by_nothing" <<<"$screens" | names) <((cat "$1"/* && echo "$bases") | names))
[ -z "$missing" ] || { echo "No journey reaches"; echo "$missing"; exit 1; }
