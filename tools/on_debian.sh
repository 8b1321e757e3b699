#!/usr/bin/env bash
# tools/on_debian.sh trixie COMMAND… runs a command in the committed state of the project, on a fresh Debian of that name,
# as people have it: an ordinary user, in a folder with a blank in its name.
# Where no such system can be made it says so and ends well: only the command's own failure is one.
set -euo pipefail
cd "$(dirname "$0")/.."
release=$1
shift

cannot() {
    [ ! -s "${log:-}" ] || tail -n 5 "$log" >&2
    echo "No fresh Debian $release here: $1" >&2
    exit 0
}

# Runs something whose mounts nobody else sees. They and all its processes end with it, and it ends with this script.
alone() {
    setpriv --pdeathsig KILL unshare --mount --pid --fork --kill-child "$@" &
    wait $!
}

# The system knows nothing of this one but the way out.
mapfile -t environment < <(env | grep -iE '^([a-z]+_proxy|JOBS|TERM)=')
inside() {
    alone sh -ec 'mount -t proc proc "$0/proc"; mount --rbind /dev "$0/dev"; exec chroot "$0" "$@"' "$system" \
        env -i HOME=/root PATH=/usr/sbin:/usr/bin:/sbin:/bin "${environment[@]}" "$@"
}

[ "$(id -u)" = 0 ] || cannot "only root can make one"
room=$(mktemp -d -p "${TMPDIR:-/var/tmp}")
system=$room/system log=$room/log
trap 'kill -KILL $(jobs -p) 2>/dev/null || true; wait; rm -rf "$room" || { sleep 1; rm -rf "$room" || true; }' EXIT
trap 'exit 130' INT
trap 'exit 143' TERM HUP

mkdir -p "$system/proc"
alone mount -t proc proc "$system/proc" 2>"$log" || cannot "nothing can be mounted"
[ "$(df --output=avail "$room" | tail -n 1)" -gt 8000000 ] || cannot "it needs 8 GB of disk"

export DEBIAN_FRONTEND=noninteractive
apt-get update >"$log" 2>&1 || true  # one bad source among others doesn't matter
command -v debootstrap >/dev/null || apt-get install -y --no-install-recommends debootstrap >"$log" 2>&1 ||
    cannot "debootstrap can't be installed"
source=$(apt-get indextargets --format '$(REPO_URI)' 'Created-By: Packages' 'Origin: Debian' 'Label: Debian' | sed -n 1p)
[ -n "$source" ] || cannot "this machine has no Debian package source"
eval "$(apt-config shell http_proxy Acquire::http::Proxy)"
export http_proxy
alone timeout 10m debootstrap --variant=minbase "$release" "$system" "$source" >"$log" 2>&1 || cannot "debootstrap failed"

apt-config dump | grep -E '^Acquire::(https?|Check|Retries)' >"$system/etc/apt/apt.conf.d/99machine" || true
if [ -e /etc/ssl/certs/ca-certificates.crt ]; then
    cp /etc/ssl/certs/ca-certificates.crt "$system/etc/apt/machine.crt"
    echo 'Acquire::https::CaInfo "/etc/apt/machine.crt";' >>"$system/etc/apt/apt.conf.d/99machine"
fi
inside useradd --create-home player
folder="/home/player/my games/orvale"
git clone --quiet --depth 1 "file://$PWD" "$system$folder" || cannot "git can't clone the project"
inside chown -R player: /home/player

# A package that isn't there is the game's fault, one that doesn't arrive is not.
install=(apt-get install -y --no-install-recommends $(<tools/packages.txt))
{
    inside apt-get update -o APT::Update::Error-Mode=any &&
        inside apt-get install -y --no-install-recommends sudo  # ./play and ./test install the rest by it
} >"$log" 2>&1 || cannot "it can't reach the package source"
printf '%s\n' 'Defaults env_keep += "*_proxy"' 'player ALL = NOPASSWD: ALL' >"$system/etc/sudoers.d/player"
if inside "${install[@]}" --simulate >"$log" 2>&1; then
    inside timeout 10m "${install[@]}" --download-only >"$log" 2>&1 || cannot "its packages can't be downloaded"
fi

inside setpriv --reuid player --regid player --init-groups \
    env HOME=/home/player sh -ec 'cd "$0"; exec "$@"' "$folder" "$@"
