#!/usr/bin/env python3
"""Prints how much shorter the skill of each skin makes the fights with three bosses: tools/boss_skins.py [SKIN…]

The measure is the time for which the player holds the trigger. tools/weigh_skins.py tunes skills in fights against ordinary enemies, where
most of the damage of a strong blow is wasted, because it is far more than the enemy's health. A boss takes all of the damage. If a
skill spares more than 45 % of the time against bosses, give it less damage: in ordinary fights this changes hardly anything.

All skins take about five minutes.
"""
import os
import subprocess
import sys
from collections import defaultdict

from fights import ROOT, built
from skill_rows import DESCRIBED, UNWEIGHED

BOSS_MISSIONS = 30, 40, 55
SEEDS = 4  # fights for each skin and boss, with different random numbers
MOST_SPARED = 45  # per cent


def measure_fire(skins):
    """The seconds for which the trigger was held, by skin, and then by mission and seed."""
    # The format of a job is described in bench/missions.cpp.
    jobs = "".join(f"{gun} {skin} {mission} - {seed} {seed} 1 6\n"
                   for gun, skin in skins for mission in BOSS_MISSIONS for seed in range(1, SEEDS + 1))
    output = subprocess.run([built("bench_missions"), str(os.cpu_count())], cwd=ROOT, text=True, input=jobs,
                            stdout=subprocess.PIPE, check=True).stdout
    results = defaultdict(dict)
    for line in output.splitlines():
        gun, skin, mission, _, seed, _, _, seconds = line.split("\t")
        results[gun, int(skin)][mission, seed] = float(seconds)
    return results


names = sys.argv[1:] or [name for name, skin in DESCRIBED["skins"].items()
                         if "skill" in skin and not UNWEIGHED & set(skin["skill"])]
skins = {name: (name.rsplit("_", 1)[0], int(name.rsplit("_", 1)[1])) for name in names}
guns_without_skin = [(gun, 0) for gun in sorted({gun for gun, _ in skins.values()})]
seconds = measure_fire(list(skins.values()) + guns_without_skin)
for name, (gun, skin) in skins.items():
    with_skin, without = seconds[gun, skin], seconds[gun, 0]
    fights_of_both = with_skin.keys() & without.keys()
    spares = 100 * (1 - sum(with_skin[each] for each in fights_of_both) / sum(without[each] for each in fights_of_both))
    print(f"{name:12} {spares:3.0f} %" + ("  <- too strong against bosses" if spares > MOST_SPARED else ""))
