#!/usr/bin/env python3
"""Lets an average player (AutoPlayProfile::Person) fight the bosses, with as much power as players usually have by then.

    tools/boss_fights.py                             every boss with every gun, three times: this takes about half an hour
    tools/boss_fights.py --missions 15,20 --guns AK47,Bee --fights 1 --at-once 2 --player SlowPerson

A "!" marks a gun that is not fair: the player loses more than one fight of three, or his victories take less than 40 or more than 150
seconds. docs/balance.md explains these limits.
"""
import argparse
import statistics
from collections import defaultdict

from fights import fight
from tables import read

GUNS = [row["picName"] for row in read("AllItem/ConfigWeapon_4.92.txt")]
MISSIONS = [int(row["battleInfoID"]) for row in read("Map/ConfigBattleUpBurningTown_4.43.txt") if int(row["bossID"])]


def list_of(kind):
    """For an option whose value is a list such as 15,20."""
    return lambda text: [kind(word) for word in text.split(",")]


parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
parser.add_argument("--missions", type=list_of(int), default=MISSIONS)
parser.add_argument("--guns", type=list_of(str), default=GUNS)
parser.add_argument("--fights", type=int, default=3)
parser.add_argument("--at-once", type=int, default=3)
parser.add_argument("--player", default="Person")
parser.add_argument("--leads", type=lambda text: [tuple(map(float, pair.split(":"))) for pair in text.split(",")],
                    help="missions and leads, instead of LEADS in tools/fights.py: 15:1,40:1.2,80:1.5")
options = parser.parse_args()


def is_fair(fights):
    victories = [each for each in fights if each.won]
    wins_often = len(victories) >= len(fights) * 2 / 3
    return bool(victories) and wins_often and 40 <= statistics.median(each.seconds for each in victories) <= 150


def summary(fights):
    """The median time and the median remaining health of the victories, such as "85s 60%". Before that, the number of defeats: "-1"."""
    victories = [each for each in fights if each.won]
    lost = f"-{len(fights) - len(victories)} " * (len(victories) < len(fights))
    medians = (f"{statistics.median(each.seconds for each in victories):.0f}s {statistics.median(each.health for each in victories):.0f}%"
               if victories else "")
    return f"{lost}{medians}{'' if is_fair(fights) else ' !'}"


table = defaultdict(lambda: defaultdict(lambda: "failed"))  # by gun and mission; "failed" stays if the program ends too early
fair = 0
jobs = [(mission, gun, options.player) for mission in options.missions for gun in options.guns]
for (mission, gun, _), fights in fight(jobs, options.fights, options.at_once, options.leads):
    table[gun][mission] = summary(fights)
    fair += is_fair(fights)
    print(f"{mission} {gun}: {table[gun][mission]}", flush=True)
print()
print("| Gun |", " | ".join(map(str, options.missions)), "|\n|", " --- |" * (len(options.missions) + 1), sep="")
for gun, row in table.items():
    print(f"| {gun} |", " | ".join(row[mission] for mission in options.missions), "|")
print(f"\n{fair} of {len(options.missions) * len(options.guns)} are fair.")
