#!/bin/sh
# The compiler behind ccache, set so that precompiled headers and other checkouts of the project hit the cache too.
export CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
export CCACHE_BASEDIR="$(cd "$(dirname "$0")/.." && pwd)" CCACHE_NOHASHDIR=1
command -v ccache >/dev/null && exec ccache "$@" -Xclang -fno-pch-timestamp
exec "$@"
