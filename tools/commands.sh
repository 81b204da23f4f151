# Shared by ./play, ./test and ./bench: the packages they need, and one build folder for each kind
# of build. Source it from the project's root.

install_missing_packages() {
  local missing
  missing=$(comm -23 <(grep -v '^#' tools/packages.txt | sort) \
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

# build KIND TARGET…: KIND is "checked" (sanitizers) or "fast". Prints only what went wrong.
build() {
  local kind=$1 folder=build/$1 log=build/$1.log
  shift
  install_missing_packages
  mkdir -p build
  # A launcher that the caller has set (slots for many builds at once) stays.
  export CMAKE_CXX_COMPILER_LAUNCHER=${CMAKE_CXX_COMPILER_LAUNCHER:-ccache} CMAKE_GENERATOR=Ninja
  export CCACHE_SLOPPINESS=${CCACHE_SLOPPINESS:-pch_defines,time_macros,include_file_mtime,include_file_ctime}
  if [[ ! -f $folder/build.ninja ]]; then
    echo "Building for the first time, which takes some minutes." >&2
    cmake -S . -B "$folder" -DCHECKED=$([[ $kind == checked ]] && echo ON || echo OFF) >"$log" 2>&1 || { cat "$log" >&2; exit 1; }
  fi
  cmake --build "$folder" --target "$@" >"$log" 2>&1 || { grep -vE '^\[[0-9]+/[0-9]+\] (Build|Link|Re-)' "$log" >&2; exit 1; }
}

usage_if_asked() {
  case "${1:-}" in -h | --help)
    sed -n '2,/^[^#]/s/^# \{0,1\}//p' "$0"
    exit ;;
  esac
}
