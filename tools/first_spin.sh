#!/usr/bin/env bash
# first_spin.sh PROGRAM: starts the game as on a new device, without a display, and plays up to the end of the first
# spin. It talks to the stand-in server over real connections: HTTP and Socket.IO on the loopback.
set -euo pipefail

folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT
log=$folder/log
fail() {
  cut -c1-300 "$log"
  echo "$1"
  exit 1
}

echo "==> Playing up to the first spin"
XDG_DATA_HOME=$folder timeout 240 "$1" --no-window --tap acceptBtn --tap SpinBtn --picture "$folder/screen.png" \
  --after 8 2>"$log" || fail "The game did not get that far (exit status $?)."
if grep -E '^\[(ERROR|EXCEPTION|ASSERT)\]' "$log"; then fail "The game logged an error."; fi
grep -q '<<< SOCKET <<<' "$log" || fail "Nothing came over the socket."
grep -q '<<< RESPONSE <<<.*http://127.0.0.1.*slot/spin' "$log" || fail "The spin was not answered."
grep -q 'Slot state change spinning =>' "$log" || fail "The reels did not stop."
echo "A new player has logged in, opened a machine and spun, without an error."
