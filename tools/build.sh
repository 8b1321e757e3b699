# Sourced by ./play and ./test: installs missing packages and builds a preset.

# Debian updates itself after many a start, and only one program can install at a time.
patient_apt() {  # COMMAND…
    local waits=
    until $root env LC_ALL=C DEBIAN_FRONTEND=noninteractive apt-get -qq "$@" >build/packages.log 2>&1; do
        grep -q 'Could not get lock' build/packages.log || return 1
        [ -n "$waits" ] || echo "Waiting for another program that installs packages" >&2
        waits=yes
        sleep 2
    done
}

install_missing() {
    local missing
    # It says nothing of packages that it has never heard of.
    missing=$(xargs dpkg-query -W -f='${Package} ${db:Status-Status}\n' < tools/packages.txt 2>/dev/null |
        sed -n 's/ installed$//p' | grep -vxFf - tools/packages.txt) || true
    [ -z "$missing" ] && return
    local root=
    if [ "$(id -u)" != 0 ]; then
        root=sudo
        if ! command -v sudo >/dev/null; then
            echo "Please install these packages first:" $missing >&2
            exit 1
        fi
    fi
    echo "Installing $(wc -w <<< "$missing") packages" >&2
    if ! { patient_apt update && patient_apt install -y --no-install-recommends $missing; }; then
        tail -n 20 build/packages.log >&2
        echo "Could not install these packages:" $missing >&2
        exit 1
    fi
}

# Turns the build's steps into one line that counts up, where somebody watches. Messages pass.
show_progress() {
    local line begun=
    while IFS= read -r line; do
        case $line in
            *"Re-checking globbed"* | *"no work to do"* | *"GLOB mismatch"* | "-- "*) ;;
            "@step "*)
                if [ -t 2 ]; then
                    printf '\rBuilding: %.4s' "${line#@step }" >&2
                elif [ -z "$begun" ]; then
                    echo "Building" >&2
                fi
                begun=yes ;;
            *) [ -t 2 ] && printf '\r\033[K' >&2; echo "$line" >&2 ;;
        esac
    done
    if [ -n "$begun" ] && [ -t 2 ]; then printf '\r\033[K' >&2; fi
}

# How many processes may run at once: MORE than there are cores, if memory holds them beside BESIDE others. JOBS overrules it.
at_once() {  # [MORE [BESIDE]]
    local system=${ORVALE_SYSTEM:-}  # a test has its own /proc and /sys
    [ -n "${JOBS:-}" ] && echo "$JOBS" && return
    { cat "$system"/proc/{meminfo,self/cgroup} 2>/dev/null || true; } |
        awk -v cores="$(nproc)" -v more="${1:-0}" -v beside="${2:-0}" -v groups="$system/sys/fs/cgroup" -f tools/at_once.awk
}

# The compilers' cache lies in the project for who has no home, or one that he can't write to.
find_cache() {
    local folder
    for folder in cache_dir temporary_dir; do
        if ! { folder=$(ccache -k $folder) && mkdir -p "$folder" && [ -w "$folder" ]; } 2>/dev/null; then
            export CCACHE_DIR=$PWD/build/ccache CCACHE_TEMPDIR=$PWD/build/ccache/tmp HOME=${HOME-}
        fi
    done
}

build() {  # PRESET [TARGET…]
    # One at a time: presets share the sounds, and two can't begin the same folder. What it starts doesn't hold the lock.
    mkdir -p build
    {
        flock --nonblock 9 || { echo "Waiting for another build" >&2; flock 9; }
        build_alone "$@" 9>&-
    } 9>build/lock
}

build_alone() (  # what it exports goes with it
    install_missing
    find_cache
    # A build folder knows its place. One that was copied or moved with the project begins anew, but keeps its other files.
    [ "$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "build/$1/CMakeCache.txt" 2>/dev/null)" -ef . ] ||
        cmake --fresh --preset "$1" >/dev/null
    [ "build/$1/build.ninja" -nt CMakePresets.json ] || cmake --preset "$1" >/dev/null
    local compilers
    compilers=$(at_once 2)
    # Sounds are made beside the compilers.
    JOBS=$(at_once 0 "$compilers") NINJA_STATUS='@step %p ' cmake --build "build/$1" -j "$compilers" \
        ${2:+--target sounds "${@:2}"} 2>&1 | show_progress
)
