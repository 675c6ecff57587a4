# For ./run and ./test, from the top of the repository: installs what the machine lacks and builds what has changed.

# The command line tools ask nothing, report nothing, and end with the build (but for the compiler, which waits ten minutes for the next one).
export DOTNET_NOLOGO=1 DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_GENERATE_ASPNET_CERTIFICATE=false MSBUILDDISABLENODEREUSE=1
# Service accounts have no home, or one that isn't there.
if [ ! -d "${HOME:-}" ]; then
    export HOME=$PWD/artifacts/home
    mkdir -p "$HOME"
fi

# Ctrl+C doesn't reach what runs in the background, and whoever presses it needs no report.
trap 'trap - EXIT; kill $(jobs -p) 2>/dev/null; exit 130' INT

fail() {
    printf '%s\n' "$@" >&2
    exit 1
}

# need LIBRARY PACKAGE ...: the packages of those libraries that the loader doesn't find.
need() {
    local known missing=()
    known=$(PATH="$PATH:/usr/sbin:/sbin" ldconfig -p 2>/dev/null) || return 0
    while [ $# -gt 0 ]; do
        [[ $known == *"$1"* ]] || missing+=("$2")
        shift 2
    done
    # The package clients check who they are talking to.
    [ -e "${SSL_CERT_FILE:-/etc/ssl/certs/ca-certificates.crt}" ] || missing+=(ca-certificates)
    echo "${missing[*]}"
}

# install PACKAGE ...: as root at once, else by telling what to do. "libicu" stands for the one whose name holds its version.
install() {
    [ $# -gt 0 ] || return 0
    command -v apt-get >/dev/null || fail "These libraries are missing (by their Debian names): $*" "Install them with your system's package manager."
    if [ "$(id -u)" -eq 0 ]; then
        echo "Installing system packages: $*"
        apt-get update -qq </dev/null || true
    fi
    local icu output packages=" $* "
    icu=$(apt-cache pkgnames libicu 2>/dev/null | grep -E '^libicu[0-9]+$' | sort -V | tail -1) || true
    read -ra packages <<<"${packages/ libicu / ${icu:-libicu-dev} }"
    if [ "$(id -u)" -ne 0 ]; then
        # Who has to ask for help wants to ask once.
        fail "System packages are missing. An administrator installs them with:" "" "    apt-get update && apt-get install --yes ${packages[*]}" "" \
            "$(missing_tools)"
    fi
    output=$(DEBIAN_FRONTEND=noninteractive apt-get install --yes --no-install-recommends -qq -o DPkg::Lock::Timeout=300 "${packages[@]}" </dev/null 2>&1) ||
        fail "$output" "These system packages couldn't be fetched or installed: ${packages[*]}"
}

has_node() {
    command -v npm >/dev/null && [[ $(node --version 2>/dev/null) =~ ^v([0-9]+) ]] && [ "${BASH_REMATCH[1]}" -ge 18 ]
}

missing_tools() {
    if ! dotnet --list-sdks 2>/dev/null | grep -q '^10\.'; then
        echo "The .NET SDK, version 10.0, is missing. Get it from https://dotnet.microsoft.com/download/dotnet/10.0"
    fi
    # Only the data packages need it, and they are kept.
    if [ ! -d artifacts/packages ] && ! has_node; then
        echo "Node.js, version 18 or newer, with npm is missing. Get it from https://nodejs.org, or on Debian with: apt-get install nodejs npm"
    fi
}

find_tools() {
    local missing
    missing=$(missing_tools)
    [ -z "$missing" ] || fail "$missing"
}

# What is built. Whatever else lies here, such as a profile, changes nothing.
sources=(app astronomy content engine framework math services sky tools ui run .editorconfig Directory.*)

# is_built NAME: whether nothing has changed since build NAME.
is_built() {
    local ready=artifacts/$1.ready
    [ -e "$ready" ] && [ -d artifacts/content ] && [ -z "$(find "${sources[@]}" -name '*.md' -prune -o -newer "$ready" -print -quit)" ]
}

# Two commands at once would write the same files. The lock must not pass on to what stays in the background, so builds run with 9>&-.
lock() {
    mkdir -p artifacts
    exec 9>artifacts/build.lock
    if command -v flock >/dev/null && ! flock -n 9; then
        echo "Waiting for another build ..."
        flock 9
    fi
}

unlock() {
    exec 9>&-
}

# build NAME SOLUTION: builds the solution and the content, unless nothing has changed.
build() {
    ! is_built "$1" || return 0
    find_tools
    lock
    if ! is_built "$1"; then
        if [ -d artifacts/content ]; then
            echo "Building what has changed ..."
        else
            echo "Building the program and its sky. The first time this takes about two minutes."
        fi
        local missing
        missing=$(unfetched)
        [ -z "$missing" ] || printf '%s\n' "Fetching from the package registries:" "$missing"
        # What is edited during the build counts as changed after it.
        touch "artifacts/$1.begun"
        rm -f artifacts/content-tool.ready artifacts/build.log
        # One core is enough for unpacking data, and while code is compiled some have nothing to do. If it fails, the content's tool tells why.
        tools/content/packages.sh >/dev/null 2>&1 9>&- &
        make_content 9>&- &
        local content=$!
        (compile "$2") || { kill $(jobs -p) 2>/dev/null; exit 1; }
        wait "$content" || { full_disk >&2; fail "The content couldn't be made."; }
        mkdir -p artifacts/content
        mv "artifacts/$1.begun" "artifacts/$1.ready"
    fi
    unlock
}

# Begins as soon as its tool is built, while the rest of the program still is. Until then the finished parts of the code are counted.
make_content() {
    local parts now told=0 missing="" silence=$SECONDS
    while [ ! -e artifacts/content-tool.ready ]; do
        kill -0 $$ 2>/dev/null || exit 1
        sleep 0.3
        parts=$(grep -c ' -> ' artifacts/build.log 2>/dev/null) || true
        if [ "${parts:-0}" -gt "$told" ]; then
            echo "Parts of the code: $((told = parts))"
        # Until its first part is compiled, it waits for packages.
        elif [ "$told" -eq 0 ] && [ $((SECONDS - silence)) -ge 60 ]; then
            silence=$SECONDS
            now=$(unfetched)
            if [ -n "$now" ] && [ "$now" = "$missing" ]; then
                echo "Still no answer. Ctrl+C ends this, and the next start goes on from here."
            elif [ -n "$now" ]; then
                printf '%s\n' "After another minute these are still missing:" "$now"
            fi
            missing=$now
        fi
    done
    exec artifacts/bin/ContentTool/release/Tavoro.ContentTool
}

# Settings for tools that work for half a minute: measuring their own code to improve it costs more than it gains, what is called often is
# compiled better at once, and memory for new code stays writable.
hurry=(DOTNET_TieredPGO=0 DOTNET_TC_CallCountingDelayMs=0 DOTNET_EnableWriteXorExecute=0)

compile() {
    local log=artifacts/build.log
    # The tools end by themselves then, and say that they failed.
    trap 'exit 130' INT
    env "${hurry[@]}" dotnet build "$1" -c Release --nologo -v m >"$log" 2>&1 </dev/null 9>&- && return
    [ -z "$(full_disk)" ] || fail "$(full_disk)"
    if grep -qE 'error NU1(301|101|102)' "$log"; then
        grep -m1 -oE 'error NU1(301|101|102).*' "$log" | sed 's/ \[[^]]*\]$//' >&2
        fail "These packages couldn't be fetched:" "$(unfetched)"
    fi
    # The tools themselves may have failed, without any line of code to blame.
    grep -qE ': (error|warning) ' "$log" || tail "$log" >&2
    { grep -E ': (error|warning) ' "$log" || true; } | sed 's/ \[[^]]*\]$//' | sort -u | head -30 >&2
    fail "The code doesn't build. The whole log: $log"
}

# One line for each place that has no room left, after something has failed.
full_disk() {
    local place
    for place in . "$HOME" "${TMPDIR:-/tmp}"; do
        df -Pk "$place" 2>/dev/null | awk 'NR == 2 && $4 < 50000 { print "The disk that holds " $6 " is full. The first start takes 3 GB." }'
    done | sort -u
}

# What is built needs these packages, and this machine has never had them.
unfetched() {
    local name version
    [ -d artifacts/packages ] || echo "    the data packages of tools/content/package.json"
    sed -n 's/.*PackageVersion Include="\([^"]*\)" Version="\([^"]*\)".*/\1 \2/p
        s/.*<PrecompilerVersion>\(.*\)<.*/Microsoft.NETCore.App.Crossgen2.linux-* \1/p' Directory.Packages.props | while read -r name version; do
        compgen -G "${NUGET_PACKAGES:-$HOME/.nuget/packages}/${name,,}/$version" >/dev/null ||
            ! grep -rqs --include='*.csproj' --include='*.targets' "Include=\"${name%.linux-*}" "${sources[@]}" || echo "    ${name%.linux-*} $version"
    done
}

# The first SDK of the right version: that on the path, a named one, or that of Microsoft's install script, which no path leads to.
# The program is told where it lies, because it finds the runtime by itself only in the usual places.
for folder in "$(dirname "$(readlink -f "$(command -v dotnet)")")" "${DOTNET_ROOT:-}" "$HOME/.dotnet"; do
    if compgen -G "$folder/sdk/10.*" >/dev/null; then
        export DOTNET_ROOT=$folder PATH=$folder:$PATH
        break
    fi
done
