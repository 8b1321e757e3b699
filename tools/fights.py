"""Lets the bot fight real battles, as a person would. Tools that measure missions and bosses use this file; the battles themselves are
played by the program bench_fights (bench/fights.cpp)."""
import os
import subprocess
from collections import defaultdict, namedtuple
from pathlib import Path

ROOT = Path(__file__).parent.parent
# The lead of a usual player: the damage of his guns, as a multiple of the power that the card of a mission asks for. Each pair is a
# mission and its lead. A lead below 1 is enough for later missions, because the card also counts the skills of his cards.
LEADS = [(1, 2.5), (3, 2.5), (12, 1.7), (20, 0.97), (40, 0.92), (80, 1.02)]
# Health and the last two values are in per cent: how long three enemies were in view, and two near the player.
Fight = namedtuple("Fight", "won seconds health hits in_view near")


def lead(mission, leads):
    """The lead in a mission, which lies on a straight line between the two nearest pairs of the list."""
    for (low, first), (high, last) in zip(leads, leads[1:]):
        if mission <= high:
            return first + (last - first) * (mission - low) / (high - low)
    return leads[-1][1]


def built(program):
    """Builds a program and returns its path. If ORVALE_BIN names a folder with built programs, nothing is built."""
    if folder := os.environ.get("ORVALE_BIN"):
        return ROOT / folder / program
    subprocess.run(["bash", "-c", f"set -eo pipefail; . tools/build.sh; build dev {program}"], cwd=ROOT, check=True)
    return ROOT / "build/dev/bin" / program


def fight(jobs, fights, at_once, leads=None):
    """Plays each job, a tuple (mission, gun, player), as often as `fights` says. `at_once` battles run at the same time. Yields a job and
    the list of its results as soon as its last fight is over. The fights of a job have different random seeds."""
    # The last two numbers of a line are the first and the last random seed.
    lines = "".join(f"{mission} {gun} {player} {lead(mission, leads or LEADS):.3f} 1 {fights}\n" for mission, gun, player in jobs)
    run = subprocess.Popen([built("bench_fights"), str(at_once)], cwd=ROOT, stdin=subprocess.PIPE, stdout=subprocess.PIPE, text=True,
                           env=os.environ | {"SDL_VIDEODRIVER": "offscreen"})
    run.stdin.write(lines)
    run.stdin.close()
    results = defaultdict(list)
    for line in run.stdout:
        mission, gun, player, _, *values = line.split("\t")
        job = int(mission), gun, player
        results[job].append(Fight(*map(int, values)))
        if len(results[job]) == fights:
            yield job, results[job]
