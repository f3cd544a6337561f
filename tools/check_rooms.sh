#!/usr/bin/env bash
# Rooms include only themselves and rooms below them, in the order of CMakeLists.txt. The stand-in server is for the
# app and for tests alone, and no file lies outside the rooms. Above the engine there is one log,
# and the slot engine knows no machine by its number.
set -euo pipefail
cd "$(dirname "$0")/.."

if grep -rnE --include='*.cpp' --include='*.h' --exclude='*Test.*' '^([^/]|/[^/])*[^0-9]11[0-9]{2}([^0-9]|$)' src/slots/engine; then
  echo "The slot engine knows no machine by its number: let the machine say it, in SlotSetup or SlotCallbacks"
  exit 1
fi

if grep -rnE --include='*.cpp' --include='*.h' --exclude='*Test.*' 'Console::(Log|Warning|Error)\(' src | grep -v '^src/engine/'; then
  echo "Only the engine writes to the console by itself: use log::Error and its kin"
  exit 1
fi

grep -rnoE --include=*.cpp --include=*.h --exclude-dir=prelude --exclude-dir=node_modules '^ *# *include "[^"]+/[^"]+"' src desk |
  awk -F'[:"]' -v rooms="$(sed -nE 's/^room\((.+)\)$/\1/p' CMakeLists.txt | xargs)" '
    function floorOf(path,    floor) {
      sub(/^src\//, "", path)
      for (floor = 1; floor <= count; floor++)
        if (index(path, room[floor] "/") == 1) return floor
      return 0
    }
    function complain(text) { print $1 ":" $2 ": " text; mistakes++ }
    BEGIN { count = split(rooms, room, " ") }
    {
      own = floorOf($1); other = floorOf($4)
      mayUseDesk = room[own] == "desk" || room[own] == "app" || $1 ~ /(Test|Benchmark)\.(cpp|h)$/
      if (!own) complain("lies in no room")
      else if (!other || other > own || (room[other] == "desk" && !mayUseDesk)) complain(room[own] " may not include " $4)
    }
    END { exit (mistakes > 0) }'
