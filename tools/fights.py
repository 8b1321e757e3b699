"""Real battles, fought by the bot as a person would (bench/fights.cpp), for the tools that measure missions and bosses."""
import os
import subprocess
from collections import defaultdict, namedtuple
from pathlib import Path

ROOT = Path(__file__).parent.parent
# How many times the power that a mission's card asks for the guns of players do by then. The card counts cards' skills, too.
LEADS = [(1, 2.5), (3, 2.5), (12, 1.7), (20, 0.97), (40, 0.92), (80, 1.02)]
Fight = namedtuple("Fight", "won seconds health hits in_view near")


def lead(mission, leads):
    for (low, first), (high, last) in zip(leads, leads[1:]):
        if mission <= high:
            return first + (last - first) * (mission - low) / (high - low)
    return leads[-1][1]


def built(program):
    """Where it lies, up to date. ORVALE_BIN names a folder with programs that are built already."""
    if folder := os.environ.get("ORVALE_BIN"):
        return ROOT / folder / program
    subprocess.run(["bash", "-c", f"set -eo pipefail; . tools/build.sh; build dev {program}"], cwd=ROOT, check=True)
    return ROOT / "build/dev/bin" / program


def fight(jobs, fights, at_once, leads=None):
    """For each (mission, gun, player) its fights, as soon as all of them are over. No two have the same seed."""
    lines = "".join(f"{mission} {gun} {player} {lead(mission, leads or LEADS):.3f} 1 {fights}\n" for mission, gun, player in jobs)
    run = subprocess.Popen([built("bench_fights"), str(at_once)], cwd=ROOT, stdin=subprocess.PIPE, stdout=subprocess.PIPE, text=True,
                           env=os.environ | {"SDL_VIDEODRIVER": "offscreen"})
    run.stdin.write(lines)
    run.stdin.close()
    found = defaultdict(list)
    for line in run.stdout:
        mission, gun, player, _, *values = line.split("\t")
        job = int(mission), gun, player
        found[job].append(Fight(*map(int, values)))
        if len(found[job]) == fights:
            yield job, found[job]
