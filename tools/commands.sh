# Functions of ./play, ./test and ./bench: installing packages, and building in one folder for each kind of build.
# Source this file from the project's root.

install_missing_packages() {  # FILE…: lists of packages
  local missing
  missing=$(comm -23 <(grep -hv '^#' "$@" | sort) \
    <(dpkg-query -W -f='${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p' | sort) | paste -sd ' ')
  [[ $missing ]] || return 0
  local line="apt-get install -y --no-install-recommends $missing"
  echo "Installing: $missing" >&2
  if ((EUID == 0)); then
    apt-get update -qq >&2 && DEBIAN_FRONTEND=noninteractive $line >&2
  elif sudo -n true 2>/dev/null || { [[ -t 0 ]] && command -v sudo >/dev/null; }; then
    sudo apt-get update -qq >&2 && sudo $line >&2
  else
    echo "These packages are missing, and there is no root here. Type:  sudo $line" >&2
    exit 1
  fi
}

# Deletes a build folder that belongs to another checkout. Copying a checkout copies such a folder, which would continue
# to build the original's code.
remove_foreign_build() {  # FOLDER
  local home
  home=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$1/CMakeCache.txt" 2>/dev/null) || return 0
  if [[ $home && ! $home -ef . ]]; then rm -rf "$1"; fi
}

# build KIND TARGET…: KIND is "checked" (with sanitizers) or "fast". Prints only errors, and the progress of a long
# build.
build() {
  local kind=$1 folder=build/$1 log=build/$1.log
  shift
  mkdir -p build
  export CXX=${CXX:-clang++}  # the compiler of the Android builds; programs with sanitizers also start in half the time
  # Keeps a launcher that the caller has set, for example to limit parallel builds.
  export CMAKE_CXX_COMPILER_LAUNCHER=${CMAKE_CXX_COMPILER_LAUNCHER:-ccache} CMAKE_GENERATOR=Ninja
  # Work trees and fresh clones share the compiler cache.
  export CCACHE_BASEDIR=${CCACHE_BASEDIR:-$PWD} CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1
  export CCACHE_SLOPPINESS=${CCACHE_SLOPPINESS:-pch_defines,time_macros}
  remove_foreign_build "$folder"
  if [[ ! -f $folder/build.ninja ]]; then
    echo "Building ($kind) for the first time, which takes some minutes." >&2
    # Without the cache, since CMake needs the compiler's own output.
    CCACHE_DISABLE=1 cmake -S . -B "$folder" -DCHECKED=$([[ $kind == checked ]] && echo ON || echo OFF) >"$log" 2>&1 || { cat "$log" >&2; exit 1; }
  fi
  cmake --build "$folder" --target "$@" 2>&1 | tee "$log" | show_progress "$kind" ||
    { grep -vE '^\[[0-9]+/[0-9]+\] (Build|Link|Re-)' "$log" >&2; exit 1; }
}

# Reads ninja's output. In a terminal it updates one line, otherwise it prints a line for each tenth.
show_progress() {
  local kind=$1 line tenth=0 end=
  while IFS= read -r line; do
    [[ $line =~ ^\[([0-9]+)/([0-9]+)\] ]] || continue
    local done=${BASH_REMATCH[1]} all=${BASH_REMATCH[2]}
    ((all >= 100)) || continue  # a short build needs no progress
    if [[ -t 2 ]]; then
      printf '\r%s: %d of %d ' "$kind" "$done" "$all" >&2
      end=$'\n'
    elif ((done * 10 / all > tenth)); then
      tenth=$((done * 10 / all))
      echo "$kind: $done of $all" >&2
    fi
  done
  printf '%s' "$end" >&2
}

# Call this first in each command: prints the help for -h, otherwise installs the packages.
prepare() {
  case "${1:-}" in -h | --help)
    sed -n '2,/^[^#]/s/^# \{0,1\}//p' "$0"
    exit ;;
  esac
  install_missing_packages tools/packages.txt
}
