# Shared by ./run and ./test: installs what is missing and builds. Sourced, not run.

fail() {
    echo "$1" >&2
    exit 1
}

# install_packages [NAME...]: those that the build needs, and these.
install_packages() {
    command -v dpkg-query >/dev/null || fail "This needs Debian: dpkg-query is not here."
    local missing
    missing=$({ cat tools/packages.txt; [ $# = 0 ] || printf '%s\n' "$@"; } |
        grep -vxFf <(dpkg-query -W -f '${db:Status-Status} ${Package}\n' 2>/dev/null | sed -n 's/^installed //p') |
        tr '\n' ' ') || true
    [ -n "$missing" ] || return 0

    local admin=""
    if [ "$(id -u)" != 0 ]; then
        command -v sudo >/dev/null || fail "Missing packages; as administrator, run: apt-get install $missing"
        admin=sudo
    fi
    echo "Installing: $missing"
    # shellcheck disable=SC2086
    { $admin apt-get update -qq && $admin env DEBIAN_FRONTEND=noninteractive \
        apt-get install -qq -y --no-install-recommends $missing; } >/dev/null ||
        fail "These packages could not be installed: $missing"
}

# build PRESET TARGET...: quiet while all goes well.
build() {
    local preset=$1 folder="build/$1"
    local log="$folder/build.log"
    shift
    { mkdir -p "$folder" && [ -w "$folder" ]; } 2>/dev/null || fail "The folder $PWD/$folder cannot be written."
    # ccache fails for users without a home, as containers have them.
    [ -n "${CCACHE_DIR:-}" ] || [ -w "${HOME:-/}" ] || export CCACHE_DISABLE=1

    # Also set up anew after the project was moved: the old folder's name stands in all build files.
    if [ ! -f "$folder/build.ninja" ] ||
        ! grep -qxF "CMAKE_HOME_DIRECTORY:INTERNAL=$PWD" "$folder/CMakeCache.txt"; then
        cmake --fresh --preset "$preset" >"$log" 2>&1 || { tail -n 30 "$log" >&2; fail "The build could not be set up."; }
    fi
    if [ -t 1 ]; then
        ninja -C "$folder" "$@" || fail "The build failed."
    else
        ninja -C "$folder" "$@" >"$log" 2>&1 || { grep -A5 -m10 -E 'error|FAILED' "$log" >&2; fail "The build failed."; }
    fi
}
