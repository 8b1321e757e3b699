#!/usr/bin/env python3
"""Prints what part of a boss's fight each skin spares, the trigger held: tools/boss_skins.py [SKIN…]

weigh_skins.py makes skills worth their price in streets, where most of a great blow is wasted on a plain enemy. A boss takes all
of it. So a skill that spares more than 45 % of three bosses' fights needs less damage; its worth in streets hardly changes by that.
All of them take some five minutes.
"""
import os
import subprocess
import sys
from collections import defaultdict

from fights import ROOT, built
from skill_rows import DESCRIBED, UNWEIGHED

BOSSES, SEEDS, MOST = (30, 40, 55), 4, 45


def fire(skins):
    """Seconds with the trigger held, by skin, and by mission and seed."""
    jobs = "".join(f"{gun} {skin} {mission} - {seed} {seed} 1 6\n"
                   for gun, skin in skins for mission in BOSSES for seed in range(1, SEEDS + 1))
    played = subprocess.run([built("bench_missions"), str(os.cpu_count())], cwd=ROOT, text=True, input=jobs,
                            stdout=subprocess.PIPE, check=True).stdout
    found = defaultdict(dict)
    for line in played.splitlines():
        gun, skin, mission, _, seed, _, _, seconds = line.split("\t")
        found[gun, int(skin)][mission, seed] = float(seconds)
    return found


names = sys.argv[1:] or [name for name, skin in DESCRIBED["skins"].items()
                         if "skill" in skin and not UNWEIGHED & set(skin["skill"])]
skins = {name: (name.rsplit("_", 1)[0], int(name.rsplit("_", 1)[1])) for name in names}
seconds = fire(list(skins.values()) + [(gun, 0) for gun in sorted({gun for gun, _ in skins.values()})])
for name, (gun, skin) in skins.items():
    own, plain = seconds[gun, skin], seconds[gun, 0]
    both = own.keys() & plain.keys()
    spares = 100 * (1 - sum(own[each] for each in both) / sum(plain[each] for each in both))
    print(f"{name:12} {spares:3.0f} %" + ("  <- too strong for bosses" if spares > MOST else ""))
