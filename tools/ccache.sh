#!/bin/bash
# The compiler behind ccache. Paths are made relative to the build folder, two levels below the project's root, so that
# another checkout of the project finds the same objects. A precompiled header knows its absolute place, so it's made
# anew in each checkout, and a sum of all the project's headers in it stands for it in the cache.
root="$(cd "$(dirname "$0")/.." && pwd)"
arguments=()
for argument; do
  [[ $argument == -D* ]] || argument="${argument//"$root"/../..}"  # what the program is told stays as it is
  arguments+=("$argument")
done
set -- "${arguments[@]}"
command -v ccache >/dev/null || exec "$@"
if [[ " $* " == *" -emit-pch "* ]]; then
  "$@" -Xclang -fno-pch-timestamp || exit
  while [ "$1" != -o ]; do shift; done
  grep -oE '\.\./\.\./(src|\./backend)/[^ ]*' "$2.d" | sort -u | xargs sha256sum >"$2.sum"
  exit
fi
export CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
export CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1
exec ccache "$@"
