# Shared by ./run and ./test: installs what is missing and builds. Sourced, not run.

fail() {
    echo "$1" >&2
    exit 1
}

install_packages() {
    command -v dpkg-query >/dev/null || fail "This needs Debian: dpkg-query is not here."
    local missing
    missing=$(grep -vxFf <(dpkg-query -W -f '${db:Status-Status} ${Package}\n' 2>/dev/null | sed -n 's/^installed //p') \
        tools/packages.txt | tr '\n' ' ') || true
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
    local preset=$1 folder="build/$1" log="build/$1.log"
    shift
    mkdir -p "$folder" 2>/dev/null && [ -w "$folder" ] || fail "The folder $PWD/$folder cannot be written."
    if [ ! -f "$folder/build.ninja" ]; then
        cmake --preset "$preset" >"$log" 2>&1 || { tail -n 30 "$log" >&2; fail "The build could not be set up."; }
    fi
    if [ -t 1 ]; then
        ninja -C "$folder" "$@" || fail "The build failed."
    else
        ninja -C "$folder" "$@" >"$log" 2>&1 || { grep -A5 -m10 -E 'error|FAILED' "$log" >&2; fail "The build failed."; }
    fi
}
