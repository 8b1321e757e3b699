#!/usr/bin/env python3
"""Writes assets/Config/AllItem/ConfigUpgradeDPS.txt: what the player's guns do at each level, and what it costs.

All guns share one level. A battle pays 3,000 at first and 11,000 in mission 40, so a level takes two or three battles. The
first ones are cheap: the tutorial buys them all, and the first gun of the shop, with the money that a new player has.
"""
from pathlib import Path

FIRST_DPS = 100
DPS_GROWTH = 1.12
TUTORIAL_LEVELS = 10
LOWEST_PRICE = 12_000  # after those
FIRST_PRICE = 6_000  # where the curve of the later ones would begin
PRICE_GROWTH = 1.033
HIGHEST_PRICE = 2_000_000_000  # must fit into 32 bits

# The game reads the price of the next level without a look whether there is one. 28 guns, if the player ever owns them
# all, allow 30 levels each in the short-time event.
LEVELS = 900


def price(level):
    if level <= TUTORIAL_LEVELS:
        return 0 if level == 1 else 500 * level
    return min(max(round(FIRST_PRICE * PRICE_GROWTH ** (level - 2), -2), LOWEST_PRICE), HIGHEST_PRICE)


rows = ["level\tdps\tprice"]
for level in range(1, LEVELS + 1):
    dps = FIRST_DPS * DPS_GROWTH ** (level - 1)
    rows.append(f"{level}\t{dps:.4g}\t{price(level):.0f}")

path = Path(__file__).parent.parent / "assets/Config/AllItem/ConfigUpgradeDPS.txt"
path.write_text("\n".join(rows) + "\n")
