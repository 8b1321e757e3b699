# ./play, ./test and other scripts source this file. build PRESET installs missing packages and builds the preset.

# Runs apt-get. Only one program can install packages at a time, and Debian often updates itself after a start. Then this function
# waits.
patient_apt() {  # COMMAND…
    local announced=
    until $root env LC_ALL=C DEBIAN_FRONTEND=noninteractive apt-get -qq "$@" >build/packages.log 2>&1; do
        grep -q 'Could not get lock' build/packages.log || return 1
        [ -n "$announced" ] || echo "Waiting for another program that installs packages" >&2
        announced=yes
        sleep 2
    done
}

install_missing() {
    local missing
    # dpkg-query says nothing about packages that it doesn't know. So it lists the installed ones, and the rest are missing.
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

# Reads the output of the build. In a terminal its steps become one line with a percentage, elsewhere the word "Building". Messages of
# the compilers are printed as they are.
show_progress() {
    local line announced=
    while IFS= read -r line; do
        case $line in
            *"Re-checking globbed"* | *"no work to do"* | *"GLOB mismatch"* | "-- "*) ;;
            "@step "*)
                if [ -t 2 ]; then
                    printf '\rBuilding: %.4s' "${line#@step }" >&2
                elif [ -z "$announced" ]; then
                    echo "Building" >&2
                fi
                announced=yes ;;
            *) [ -t 2 ] && printf '\r\033[K' >&2; echo "$line" >&2 ;;
        esac
    done
    if [ -n "$announced" ] && [ -t 2 ]; then printf '\r\033[K' >&2; fi
}

# Prints how many processes should run at the same time: the number of cores plus MORE, or fewer if the free memory doesn't hold so
# many. BESIDE is the number of processes that run already and need memory, too. If JOBS is set, this function prints its value.
at_once() {  # [MORE [BESIDE]]
    local system=${ORVALE_SYSTEM:-}  # empty, or the folder in which a test has its own /proc and /sys
    [ -n "${JOBS:-}" ] && echo "$JOBS" && return
    { cat "$system"/proc/{meminfo,self/cgroup} 2>/dev/null || true; } |
        awk -v cores="$(nproc)" -v more="${1:-0}" -v beside="${2:-0}" -v groups="$system/sys/fs/cgroup" -f tools/at_once.awk
}

# If there is no home folder, or nobody may write there, the compilers' cache moves to build/ccache.
find_cache() {
    local folder
    for folder in cache_dir temporary_dir; do
        if ! { folder=$(ccache -k $folder) && mkdir -p "$folder" && [ -w "$folder" ]; } 2>/dev/null; then
            export CCACHE_DIR=$PWD/build/ccache CCACHE_TEMPDIR=$PWD/build/ccache/tmp HOME=${HOME-}
        fi
    done
}

# Only one build runs at a time: all presets write the same sounds, and two builds can't set up the same folder.
build() {  # PRESET [TARGET…]
    mkdir -p build
    {
        flock --nonblock 9 || { echo "Waiting for another build" >&2; flock 9; }
        # Because of 9>&-, only this script holds the lock. Otherwise a program that outlives the script would keep it.
        build_alone "$@" 9>&-
    } 9>build/lock
}

# The body is in ( ), so that the exported variables of the cache end with the build.
build_alone() (
    install_missing
    find_cache
    # CMake can't use a build folder that was moved or copied with the project. --fresh sets it up again and keeps the objects.
    [ "$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "build/$1/CMakeCache.txt" 2>/dev/null)" -ef . ] ||
        cmake --fresh --preset "$1" >/dev/null
    [ "build/$1/build.ninja" -nt CMakePresets.json ] || cmake --preset "$1" >/dev/null
    local compilers
    compilers=$(at_once 2)
    # JOBS tells tools/make_sounds.py how many processes it may start while the compilers run.
    JOBS=$(at_once 0 "$compilers") NINJA_STATUS='@step %p ' cmake --build "build/$1" -j "$compilers" \
        ${2:+--target sounds "${@:2}"} 2>&1 | show_progress
)
