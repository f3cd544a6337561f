# Shared by ./play and ./test: installs what is missing on Debian 12 or newer and builds.
cd "$(dirname "${BASH_SOURCE[0]}")/.."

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
    command -v sudo >/dev/null || { echo "Please install these packages as root, then start again: ${missing[*]}"; exit 1; }
    root=(sudo)
  fi
  "${root[@]}" apt-get update -qq || true # what is missing may come from another source
  "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
}

# build FOLDER TYPE TARGET...
build() {
  local folder=$1 type=$2
  shift 2
  install_missing "${PACKAGES[@]}"
  grep -qs clang++ "$folder"/CMakeFiles/*/CMakeCXXCompiler.cmake || rm -rf "$folder" # made for another compiler
  if [ ! -f "$folder/build.ninja" ]; then
    (install_missing "${FONTS[@]}") || say "Going on without them"
    say "Preparing $folder/"
    cmake -S . -B "$folder" -G Ninja -DCMAKE_BUILD_TYPE="$type" >"$folder.log" 2>&1 ||
      { cat "$folder.log"; exit 1; }
    rm -f "$folder.log"
  fi
  # A header bears the date on which it was packed, so ninja may miss an update. The compiler doesn't: it refuses what was
  # precompiled with the old one.
  local versions
  versions=$(dpkg-query -W -f='${Package} ${Version}\n' '*-dev')
  if [ "$versions" != "$(cat "$folder/versions" 2>/dev/null)" ]; then
    find "$folder" -name '*.pch' -delete
    echo "$versions" >"$folder/versions"
  fi
  say "Building $*"
  ninja -C "$folder" "$@"
}
