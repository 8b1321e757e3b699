#!/usr/bin/env python3
"""Lets an average player (AutoPlayProfile::Person) fight the bosses, with the power that players have by then.

    tools/boss_fights.py                             every boss with every gun, three times: about half an hour
    tools/boss_fights.py --missions 15,20 --guns AK47,Bee --fights 1 --at-once 2 --player SlowPerson

It marks with "!" where he loses more than one fight of three, or where his wins don't last 40 to 150 seconds: docs/balance.md says
what is aimed at.
"""
import argparse
import statistics
from collections import defaultdict

from fights import fight
from tables import read

GUNS = [row["picName"] for row in read("AllItem/ConfigWeapon_4.92.txt")]
MISSIONS = [int(row["battleInfoID"]) for row in read("Map/ConfigBattleUpBurningTown_4.43.txt") if int(row["bossID"])]


def words(kind):
    return lambda text: [kind(word) for word in text.split(",")]


options = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
options.add_argument("--missions", type=words(int), default=MISSIONS)
options.add_argument("--guns", type=words(str), default=GUNS)
options.add_argument("--fights", type=int, default=3)
options.add_argument("--at-once", type=int, default=3)
options.add_argument("--player", default="Person")
options.add_argument("--leads", type=lambda text: [tuple(map(float, pair.split(":"))) for pair in text.split(",")],
                     help="other ones than those of tools/fights.py: 15:1,40:1.2,80:1.5")
asked = options.parse_args()


def is_fair(fights):
    wins = [each for each in fights if each.won]
    return bool(wins) and len(wins) >= len(fights) * 2 / 3 and 40 <= statistics.median(each.seconds for each in wins) <= 150


def summary(fights):
    """Seconds and health of the median win; before them, how many of the fights were lost."""
    wins = [each for each in fights if each.won]
    lost = f"-{len(fights) - len(wins)} " * (len(wins) < len(fights))
    told = (f"{statistics.median(each.seconds for each in wins):.0f}s {statistics.median(each.health for each in wins):.0f}%"
            if wins else "")
    return f"{lost}{told}{'' if is_fair(fights) else ' !'}"


table = defaultdict(lambda: defaultdict(lambda: "failed"))
fair = 0
jobs = [(mission, gun, asked.player) for mission in asked.missions for gun in asked.guns]
for (mission, gun, _), fights in fight(jobs, asked.fights, asked.at_once, asked.leads):
    table[gun][mission] = summary(fights)
    fair += is_fair(fights)
    print(f"{mission} {gun}: {table[gun][mission]}", flush=True)
print()
print("| Gun |", " | ".join(map(str, asked.missions)), "|\n|", " --- |" * (len(asked.missions) + 1), sep="")
for gun, row in table.items():
    print(f"| {gun} |", " | ".join(row[mission] for mission in asked.missions), "|")
print(f"\n{fair} of {len(asked.missions) * len(asked.guns)} are fair.")
