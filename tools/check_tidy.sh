#!/usr/bin/env bash
# check_tidy.sh BUILD [FILE...]: clang-tidy reads these sources, or those that differ from main (on main: from the commit
# before) and new ones, with the checks of .clang-tidy. 77 means that there was nothing to read, or nobody to read it.
set -euo pipefail
cd "$(dirname "$0")/.."
build=${1:?the folder of a finished build}
shift
# Version 16, as later ones have further rules, and only for its own compiler, whose precompiled headers it can read.
command -v clang-tidy-16 >/dev/null && grep -qsF clang++-16 "$build/compile_commands.json" || exit 77
if [ $# -eq 0 ]; then
  from=$(git merge-base HEAD main 2>/dev/null || echo HEAD)
  [ "$(git branch --show-current 2>/dev/null)" != main ] || from=HEAD~1
  sources=('src/*.cpp' 'desk/*.cpp' 'journeys/*.cpp')
  mapfile -t files < <({
    git diff --name-only --diff-filter=d "$from" -- "${sources[@]}"
    git ls-files --others --exclude-standard -- "${sources[@]}"
  } 2>/dev/null)
  set -- "${files[@]}"
fi
[ $# -gt 0 ] || exit 77
printf '%s\0' "$@" | xargs -0 -P "$(nproc)" -n 1 clang-tidy-16 -p "$build" --quiet 2>/dev/null
