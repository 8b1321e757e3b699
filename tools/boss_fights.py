#!/usr/bin/env python3
"""Lets an average player (AutoPlayProfile::Person) fight the bosses, at the power that each mission's card ticks.

    tools/boss_fights.py                             every boss with every gun, three times: about an hour
    tools/boss_fights.py --missions 15,20 --guns AK47,Bee --fights 1 --at-once 2

A fight is meant to last 50 to 120 seconds and to leave 20 to 80 % of his health; it needs test_zombies, built before.
"""
import argparse
import os
import statistics
import subprocess
from collections import defaultdict
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

from tables import read

ROOT = Path(__file__).parent.parent
GUNS = [row["picName"] for row in read("AllItem/ConfigWeapon_4.92.txt")]
MISSIONS = [int(row["battleInfoID"]) for row in read("Map/ConfigBattleUpBurningTown_4.43.txt") if int(row["bossID"])]


def words(kind):
    return lambda text: [kind(word) for word in text.split(",")]


options = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
options.add_argument("--missions", type=words(int), default=MISSIONS)
options.add_argument("--guns", type=words(str), default=GUNS)
options.add_argument("--fights", type=int, default=3)
options.add_argument("--at-once", type=int, default=3)
asked = options.parse_args()


def fight(pair):
    """Three fights in one run of the game."""
    mission, gun = pair
    run = subprocess.run(
        [ROOT / os.environ.get("ORVALE_BIN", "build/dev/bin") / "test_zombies", "--gtest_also_run_disabled_tests", "--gtest_filter=BossFights.DISABLED_AsAsked"],
        cwd=ROOT, capture_output=True, text=True, env=os.environ | {"ORVALE_FIGHTS": ";".join([f"{mission} {gun}"] * asked.fights)})
    lines = [line.split() for line in run.stdout.splitlines() if line.startswith(f"{mission} {gun} ")]
    return pair, [(won == "1", int(seconds), int(health)) for _, _, won, seconds, health in lines], run.returncode


def is_fair(mission, fights):
    wins = [each for each in fights if each[0]]
    if len(wins) < len(fights) * 2 / 3 or not wins:
        return False
    seconds, health = (statistics.median(each[i] for each in wins) for i in (1, 2))
    return 50 <= seconds <= 120 and 20 <= health <= (90 if mission <= MISSIONS[2] else 80)


def summary(mission, fights):
    """Seconds and health of the median win; before them, how many of the fights were lost."""
    wins = [each for each in fights if each[0]]
    lost = f"-{len(fights) - len(wins)} " * (len(wins) < len(fights))
    told = "{:.0f}s {:.0f}%".format(*(statistics.median(each[i] for each in wins) for i in (1, 2))) if wins else ""
    return f"{lost}{told}{'' if is_fair(mission, fights) else ' !'}"


table = defaultdict(dict)
fair = 0
with ThreadPoolExecutor(asked.at_once) as at_once:
    for (mission, gun), fights, code in at_once.map(fight, [(mission, gun) for mission in asked.missions for gun in asked.guns]):
        table[gun][mission] = summary(mission, fights) if code == 0 and fights else "failed"
        fair += code == 0 and is_fair(mission, fights)
        print(f"{mission} {gun}: {table[gun][mission]}", flush=True)
print()
print("| Gun |", " | ".join(map(str, asked.missions)), "|\n|", " --- |" * (len(asked.missions) + 1), sep="")
for gun, row in table.items():
    print(f"| {gun} |", " | ".join(row[mission] for mission in asked.missions), "|")
print(f"\n{fair} of {len(asked.missions) * len(asked.guns)} are fair.")
