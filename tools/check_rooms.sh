#!/usr/bin/env bash
# Rooms include only themselves and rooms below them, in the order of CMakeLists.txt. The stand-in server is for the
# app and for tests alone.
set -euo pipefail
cd "$(dirname "$0")/.."

below=""
mistakes=0
while read -r room folder; do
  [ -d "$folder" ] || continue
  below+="|$room"
  while IFS=: read -r file line text; do
    included=${text#*\"}
    included=${included%%/*}
    [[ "$file" =~ (Test|Benchmark)\.(cpp|h)$ ]] && isTest=1 || isTest=0
    if [[ "|$below|" == *"|$included|"* ]] &&
      { [ "$included" != desk ] || [ "$room" = desk ] || [ "$room" = app ] || [ $isTest = 1 ]; }; then
      continue
    fi
    echo "$file:$line: $room may not include from $included"
    mistakes=$((mistakes + 1))
  done < <(grep -rnoE --include=*.cpp --include=*.h '^ *# *include "[^"]+/[^"]+"' "$folder")
done < <(sed -nE 's/^room\((\w+) ([^ )]+)\)$/\1 \2/p' CMakeLists.txt)

[ -n "$below" ] || { echo "CMakeLists.txt lists no rooms"; exit 1; }
exit $((mistakes > 0))
