#!/usr/bin/env python3
"""Lets an average and a slow player fight the missions without a boss, and prints how full and how dangerous they are.

    tools/street.py                                all of them, three times: about half an hour
    tools/street.py --missions 3,18,33 --fights 1 --at-once 2

docs/balance.md says what is aimed at.
"""
import argparse
import statistics

from fights import fight
from tables import read

PLAYERS = ["Person", "SlowPerson"]
BATTLES = read("Map/ConfigBattleUpBurningTown_4.43.txt")[:-1]
options = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
options.add_argument("--missions", type=lambda text: [int(word) for word in text.split(",")],
                     default=[int(row["battleInfoID"]) for row in BATTLES if row["bossID"] == "0"])
options.add_argument("--fights", type=int, default=3)
options.add_argument("--at-once", type=int, default=3)
asked = options.parse_args()


def cells(fights):
    mean = lambda column: statistics.mean(getattr(each, column) for each in fights)
    return (f"{sum(each.won for each in fights)}/{len(fights)}", f"{mean('seconds'):.0f}", f"{mean('health'):.0f}",
            f"{mean('hits'):.1f}", f"{mean('in_view'):.0f}", f"{mean('near'):.0f}")


found = {}
for job, fights in fight([(mission, "AK47", player) for mission in asked.missions for player in PLAYERS], asked.fights, asked.at_once):
    found[job] = fights
    print(*job, *cells(fights), flush=True)
print("| | Average: won | s | health | hits | 3 in view | 2 near | Slow: won | s | health | hits | 3 in view | 2 near |")
print("|" + " --- |" * 13)
for mission in asked.missions:
    print("|", mission, "|", " | ".join(cell for player in PLAYERS for cell in cells(found[mission, "AK47", player])), "|")
for low, high in ((1, 3), (4, 10), (11, 40), (41, 80)):
    for player in PLAYERS:
        fights = [each for mission in asked.missions if low <= mission <= high for each in found[mission, "AK47", player]]
        if fights:
            hurt = sum(each.hits > 0 for each in fights)
            won, seconds, health, hits, in_view, near = cells(fights)
            print(f"{low} to {high}, {player}: won {won}, {seconds} s, {health} % health, hit in {hurt}, "
                  f"three in view {in_view} %, two near {near} %")
