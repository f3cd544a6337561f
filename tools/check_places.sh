#!/usr/bin/env bash
# check_places.sh: a checkout is built again after it was moved or copied, and not anew when nothing has changed. A small
# project of the same build scripts goes from place to place.
set -euo pipefail
cd "$(dirname "$0")/.."

places=$(mktemp -d)
trap 'rm -rf "$places"' EXIT
mkdir -p "$places/Bob's Games, old/tools"
cp tools/{prepare,precompile}.sh "$places/Bob's Games, old/tools"
{
  sed '/^find_program(MOLD/Q' CMakeLists.txt
  sed '/^function/Q' cmake/Preludes.cmake
  cat <<'TEXT'
add_compile_options("SHELL:-Xclang -fno-pch-timestamp" -fmacro-prefix-map=${CMAKE_SOURCE_DIR}/=)
include_directories(${CMAKE_SOURCE_DIR})
add_library(prelude OBJECT prelude.cpp)
target_precompile_headers(prelude PRIVATE <prelude.h>)
set_target_properties(prelude PROPERTIES CXX_COMPILER_LAUNCHER ${CMAKE_SOURCE_DIR}/tools/precompile.sh)
add_executable(small small.cpp)
target_precompile_headers(small REUSE_FROM prelude)
TEXT
} >"$places/Bob's Games, old/CMakeLists.txt"
touch "$places/Bob's Games, old/"{prelude.cpp,prelude.h}
echo 'int main() {}' >"$places/Bob's Games, old/small.cpp"
cd "$places"
export CCACHE_DIR=$places/cache

start() { bash -c 'set -euo pipefail; source "$0/tools/prepare.sh"; PACKAGES=() FONTS=(); build build Quick small' "$1" 2>&1; }

# built FOLDER WORDS: building there ends with these words.
built() {
  local said
  said=$(start "$1") &&
    [[ ${said##*$'\n'} == *"$2"* ]] || { echo "In \"$1\", \"$2\" was expected: $said"; exit 1; }
}

built "Bob's Games, old" 'Linking CXX executable'
built "Bob's Games, old" 'no work to do'
ln -s nowhere "Bob's Games, old/build/photo"
mv "Bob's Games, old" moved
built moved 'Linking CXX executable'
built moved 'no work to do'
ln -s moved link
built link 'no work to do'
cp -a moved copy
echo 'int onlyInTheCopy;' >>copy/small.cpp
built copy 'Linking CXX executable'
grep -q onlyInTheCopy copy/build/CMakeFiles/small.dir/small.cpp.o || { echo "The copy has built the original's code"; exit 1; }
[ -h copy/build/photo ] || { echo "Something else in build/ was deleted"; exit 1; }

echo >>copy/small.cpp
both=$(start copy & start copy; wait)
[ "$(grep -c 'no work to do' <<<"$both")" = 1 ] || { echo "Two at once are in each other's way: $both"; exit 1; }
