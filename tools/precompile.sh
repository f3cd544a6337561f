#!/usr/bin/env bash
# Runs the compiler. Beside a precompiled header it leaves the sum by which ccache knows it: the header's own bytes
# differ from checkout to checkout, so the sum is made of the contents of every file in it.
set -euo pipefail
here=${0%/tools/*}
# ccache keeps the list of what was read, too, and a path with a space stays whole in there: another checkout would look for
# this one's files.
export CCACHE_NAMESPACE=$here
"$@"

while [ $# -gt 0 ]; do
  case $1 in
    -o) made=$2 ;;
    -MF) listed=$2 ;;
  esac
  shift
done

# The list of what was read names the checkout by its whole path. With an apostrophe in there ninja couldn't read it, and
# would compile everything at each start.
way=$(realpath --relative-to=. "$here")
here=${here// /\\ } # as the compiler writes it
here=${here//#/\\#}
names=$(<"$listed")
echo "${names//"$here"/$way}" >"$listed"

[[ $made == *.pch ]] || exit 0
sed -e '1s/^[^:]*://' -e 's/\\$//' "$listed" | xargs cat | sha256sum >"$made.sum"
