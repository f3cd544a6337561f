# Shared by ./play and ./test: installs what is missing on Debian 12 or newer and builds.
cd -P "$(dirname "${BASH_SOURCE[0]}")/.."

say() { printf '\033[1m==> %s\033[0m\n' "$*"; }

# Debian 12's own clang and Boost are too old. It has newer ones beside them.
CLANG='' BOOST=''
! grep -qs '^VERSION_ID="12"' /etc/os-release || CLANG=-16 BOOST=1.81
PACKAGES=(g++ "clang$CLANG" "libclang-rt$CLANG-dev" cmake ninja-build ccache mold pkg-config
  libsdl2-dev libpango1.0-dev librsvg2-dev libopenal-dev libsndfile1-dev libavformat-dev libswscale-dev libswresample-dev
  libcurl4-openssl-dev libssl-dev
  libzip-dev "libboost$BOOST-dev" "libboost-json$BOOST-dev" libpugixml-dev libfmt-dev
  libgtest-dev libgmock-dev libbenchmark-dev
  libgl1-mesa-dri fonts-noto-color-emoji ca-certificates)
# For players' names in Thai, Hindi, Chinese, Korean ... Without them the game shows boxes.
FONTS=(fonts-noto-core fonts-wqy-microhei)

install_missing() {
  local missing=() package
  for package in "$@"; do
    dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || missing+=("$package")
  done
  [ ${#missing[@]} -eq 0 ] && return
  say "Installing ${missing[*]}"
  local root=()
  if [ "$(id -u)" -ne 0 ]; then
    { command -v sudo && sudo true; } >/dev/null || { echo "Please run this as root, then start again: apt-get install ${missing[*]}"; exit 1; }
    root=(sudo)
  fi
  "${root[@]}" apt-get update -qq || true # what is missing may come from another source
  "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
}

# own FOLDER: makes it, or sees to it that nothing in it is somebody else's, as when root has built the last change.
own() {
  mkdir -p "$1" 2>/dev/null && [ -w "$1" ] && [ -z "$(find "$1/" ! -user "$UID" ! -writable -print -quit)" ] && return
  echo "You may not write in $PWD/$1: delete that folder as root, or start a copy of the game in a folder of your own."
  exit 1
}

# build FOLDER TYPE TARGET...
build() {
  local folder=$1 type=$2 log made home
  shift 2
  if [[ $PWD == *[]\[\"\;\$\|\\\<*?]* || $PWD == *' ' ]]; then # CMake or ccache stumbles over them
    echo "The game can't be built here: move its folder to a place without [ ] \" ; \$ | \\ < * ? in its path, or a space at its end."
    exit 1
  fi
  install_missing "${PACKAGES[@]}"
  own "$folder"
  exec 9>"$folder/lock" # two at once would spoil each other's files
  flock -n 9 || { say "Waiting for another build in $folder/"; flock 9 || true; }
  # What CMake has prepared holds for its own version, and so for one Debian, for one compiler, and for one place: a checkout
  # may have been moved or copied since.
  made=$folder/CMakeFiles/$(cmake --version | sed -n '1s/.* //p')/CMakeCXXCompiler.cmake
  home=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$folder/CMakeCache.txt" 2>/dev/null) || true
  if ! [[ -f $folder/build.ninja && $home -ef . ]] || ! grep -qs clang++ "$made"; then
    (install_missing "${FONTS[@]}") || say "Going on without them"
    say "Preparing $folder/"
    rm -f "$folder/build.ninja"
    log=$(cmake --fresh -S . -B "$folder" -G Ninja -DCMAKE_BUILD_TYPE="$type" 2>&1) || { echo "$log"; exit 1; }
  fi
  # A header bears the date on which it was packed, so ninja may miss an update. The compiler doesn't: it refuses what was
  # precompiled with the old one.
  local versions
  versions=$(dpkg-query -W -f='${Package} ${Version}\n' '*-dev' | grep -v ' $') # without those that are only known
  if [ "$versions" != "$(cat "$folder/versions" 2>/dev/null)" ]; then
    find "$folder" -name '*.pch' -delete
    echo "$versions" >"$folder/versions"
  fi
  mkdir -p "$(ccache -k cache_dir)/tmp" 2>/dev/null || export CCACHE_DISABLE=1 # it would refuse to compile
  say "Building $*"
  ninja -C "$folder" "$@"
  exec 9>&-
}
