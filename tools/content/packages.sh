#!/usr/bin/env bash
# Installs the data packages of package.json into artifacts/packages, unless they are there. Who comes second waits for the first.
set -euo pipefail
cd "$(dirname "$(readlink -f "$0")")"
lists=(package.json package-lock.json .npmrc)
installed=$PWD/../../artifacts/packages

is_current() {
    local list
    for list in "${lists[@]}"; do cmp -s "$list" "$installed/$list" || return; done
}

! is_current || exit 0
mkdir -p "${installed%/*}"
exec 8>"$installed.lock"
if command -v flock >/dev/null; then flock 8; fi
! is_current || exit 0
# Whoever asked may have given up meanwhile.
kill -0 $PPID 2>/dev/null || exit 1

# Beside, then renamed: an installation that was stopped half way is never taken for a whole one.
rm -rf "$installed.new"
mkdir "$installed.new"
cp "${lists[@]}" "$installed.new"
cd "$installed.new"
npm ci --ignore-scripts --prefer-offline --loglevel=error 8>&- &
trap 'kill $!' TERM
wait $!
rm -rf "$installed"
mv "$installed.new" "$installed"
