#!/usr/bin/env bash
# All code has clang-format's form. Without clang-format nobody can tell: 77 means skipped.
set -euo pipefail
cd "$(dirname "$0")/.."
command -v clang-format >/dev/null || exit 77
find src desk journeys -name node_modules -prune -o \( -name '*.cpp' -o -name '*.h' \) -print0 |
  xargs -0 -P "$(nproc)" -n 20 clang-format --dry-run --Werror
