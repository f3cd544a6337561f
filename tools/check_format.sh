#!/usr/bin/env bash
# All code has the form of clang-format 14; others break lines elsewhere. Without it nobody can tell: 77 means skipped.
set -euo pipefail
cd "$(dirname "$0")/.."
clang-format --version 2>/dev/null | grep -q 'version 14\.' || exit 77
find src desk journeys -name node_modules -prune -o \( -name '*.cpp' -o -name '*.h' \) -print0 |
  xargs -0 -P "$(nproc)" -n 20 clang-format --dry-run --Werror
