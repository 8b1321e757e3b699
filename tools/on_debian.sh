#!/usr/bin/env bash
# tools/on_debian.sh trixie COMMAND… tests whether the project works on a new computer. It installs a fresh Debian of this release in a
# temporary folder, copies the committed state of the project there and runs the command, as an ordinary user and in a folder with a
# space in its name.
# If this machine can't set up such a system, the script prints the reason and succeeds. It only fails if the command fails.
set -euo pipefail
cd "$(dirname "$0")/.."
release=$1
shift

cannot() {  # REASON
    [ ! -s "${log:-}" ] || tail -n 5 "$log" >&2
    echo "A fresh Debian $release can't be set up here: $1" >&2
    exit 0
}

# Runs a command with mounts of its own, which no other program sees. When this script ends, the command, its processes and its mounts
# end, too.
isolated() {
    setpriv --pdeathsig KILL unshare --mount --pid --fork --kill-child "$@" &
    wait $!
}

# The new system gets no settings of this machine, except those for the network, the terminal and JOBS.
mapfile -t environment < <(env | grep -iE '^([a-z]+_proxy|JOBS|TERM)=')
inside() {
    isolated sh -ec 'mount -t proc proc "$0/proc"; mount --rbind /dev "$0/dev"; exec chroot "$0" "$@"' "$system" \
        env -i HOME=/root PATH=/usr/sbin:/usr/bin:/sbin:/bin "${environment[@]}" "$@"
}

[ "$(id -u)" = 0 ] || cannot "only root can do that"
temporary=$(mktemp -d -p "${TMPDIR:-/var/tmp}")
system=$temporary/system log=$temporary/log
trap 'kill -KILL $(jobs -p) 2>/dev/null || true; wait; rm -rf "$temporary" || { sleep 1; rm -rf "$temporary" || true; }' EXIT
trap 'exit 130' INT
trap 'exit 143' TERM HUP

mkdir -p "$system/proc"
isolated mount -t proc proc "$system/proc" 2>"$log" || cannot "nothing can be mounted"
[ "$(df --output=avail "$temporary" | tail -n 1)" -gt 8000000 ] || cannot "it needs 8 GB of free disk space"

export DEBIAN_FRONTEND=noninteractive
apt-get update >"$log" 2>&1 || true  # it also fails if only one of several package sources can't be reached
command -v debootstrap >/dev/null || apt-get install -y --no-install-recommends debootstrap >"$log" 2>&1 ||
    cannot "debootstrap can't be installed"
source=$(apt-get indextargets --format '$(REPO_URI)' 'Created-By: Packages' 'Origin: Debian' 'Label: Debian' | sed -n 1p)
[ -n "$source" ] || cannot "this machine has no Debian package source"
eval "$(apt-config shell http_proxy Acquire::http::Proxy)"
export http_proxy
isolated timeout 10m debootstrap --variant=minbase "$release" "$system" "$source" >"$log" 2>&1 || cannot "debootstrap failed"

apt-config dump | grep -E '^Acquire::(https?|Check|Retries)' >"$system/etc/apt/apt.conf.d/99machine" || true
if [ -e /etc/ssl/certs/ca-certificates.crt ]; then
    cp /etc/ssl/certs/ca-certificates.crt "$system/etc/apt/machine.crt"
    echo 'Acquire::https::CaInfo "/etc/apt/machine.crt";' >>"$system/etc/apt/apt.conf.d/99machine"
fi
inside useradd --create-home player
folder="/home/player/my games/orvale"
git clone --quiet --depth 1 "file://$PWD" "$system$folder" || cannot "git can't clone the project"
inside chown -R player: /home/player

# If a package doesn't exist in this release, tools/packages.txt is wrong, and the command has to fail. So a failed simulation doesn't end
# the script. If a package exists but can't be downloaded, the network is the reason.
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
