# Sourced by ./run and ./test: installs what is missing. `prepare PRESET TARGETS` builds.
cd "$(dirname "${BASH_SOURCE[0]}")/.." || exit 1

fail() {
  echo "$1" >&2
  exit 1
}

install_packages() {
  local wanted missing root=()
  wanted=$(grep -v '^#' tools/packages.txt)
  command -v dpkg-query >/dev/null || fail "This needs Debian 12: dpkg wasn't found."
  # shellcheck disable=SC2086
  missing=$(comm -23 <(sort <<<"$wanted") \
    <(dpkg-query -W -f '${db:Status-Abbrev}${Package}\n' $wanted 2>/dev/null | sed -n 's/^ii //p' | sort))
  [ -z "$missing" ] && return
  if [ "$(id -u)" != 0 ]; then
    command -v sudo >/dev/null || fail "These packages are missing, and there is no sudo to install them: $missing"
    root=(sudo)
  fi
  echo "Installing $(wc -w <<<"$missing") packages ..."
  local log
  log=$(mktemp)
  # shellcheck disable=SC2086
  "${root[@]}" apt-get update -qq >"$log" 2>&1 &&
    "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends $missing >>"$log" 2>&1 ||
    { tail -n 5 "$log" >&2; fail "The packages could not be installed. Is there a network?"; }
  rm -f "$log"
}

# Ninja shows its progress in one line on a terminal, and only what went wrong elsewhere.
prepare() {
  local preset=$1 log
  shift
  log=$(mktemp)
  [ -f "build/$preset/build.ninja" ] || cmake --preset "$preset" >"$log" 2>&1 || { cat "$log" >&2; fail "The build could not be set up."; }
  rm -f "$log"
  if [ -t 1 ]; then
    cmake --build --preset "$preset" --target "$@" || fail "The build failed."
  else
    echo "Building ($preset) ..."
    cmake --build --preset "$preset" --target "$@" -- --quiet || fail "The build failed."
  fi
}

install_packages
