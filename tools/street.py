#!/usr/bin/env python3
"""Lets an average and a slow player fight the missions without a boss, and prints how crowded and how dangerous they are.

    tools/street.py                                all of them, three times each: this takes about half an hour
    tools/street.py --missions 3,18,33 --fights 1 --at-once 2

docs/balance.md says which values the missions should have.
"""
import argparse
import statistics

from fights import fight
from tables import read

PLAYERS = ["Person", "SlowPerson"]  # as AutoPlayProfile calls them
BATTLES = read("Map/ConfigBattleUpBurningTown_4.43.txt")[:-1]
parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
parser.add_argument("--missions", type=lambda text: [int(word) for word in text.split(",")],
                    default=[int(row["battleInfoID"]) for row in BATTLES if row["bossID"] == "0"])
parser.add_argument("--fights", type=int, default=3)
parser.add_argument("--at-once", type=int, default=3)
options = parser.parse_args()


def cells(fights):
    """The results of several fights for a row of the table: how many were won, and the means of the other values."""
    mean = lambda column: statistics.mean(getattr(each, column) for each in fights)
    return (f"{sum(each.won for each in fights)}/{len(fights)}", f"{mean('seconds'):.0f}", f"{mean('health'):.0f}",
            f"{mean('hits'):.1f}", f"{mean('in_view'):.0f}", f"{mean('near'):.0f}")


results = {}
jobs = [(mission, "AK47", player) for mission in options.missions for player in PLAYERS]
for job, fights in fight(jobs, options.fights, options.at_once):
    results[job] = fights
    print(*job, *cells(fights), flush=True)
print("| | Average: won | s | health | hits | 3 in view | 2 near | Slow: won | s | health | hits | 3 in view | 2 near |")
print("|" + " --- |" * 13)
for mission in options.missions:
    print("|", mission, "|", " | ".join(cell for player in PLAYERS for cell in cells(results[mission, "AK47", player])), "|")
for low, high in ((1, 3), (4, 10), (11, 40), (41, 80)):
    for player in PLAYERS:
        fights = [each for mission in options.missions if low <= mission <= high for each in results[mission, "AK47", player]]
        if fights:
            hurt = sum(each.hits > 0 for each in fights)
            won, seconds, health, hits, in_view, near = cells(fights)
            print(f"Missions {low} to {high}, {player}: won {won}, {seconds} s, {health} % health left, hit in {hurt} fights, "
                  f"three enemies in view {in_view} % of the time, two near {near} %")
