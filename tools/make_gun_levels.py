#!/usr/bin/env python3
"""Writes assets/Config/AllItem/ConfigUpgradeDPS.txt: what the player's guns do at each level, and what it costs.

All guns share one level. A battle pays 3,000 at first and 11,000 in mission 40, so a level takes a battle or two, and
the money that a new player has buys six levels or the first gun of the shop.
"""
from pathlib import Path

FIRST_DPS = 100
DPS_GROWTH = 1.12
FIRST_PRICE = 6_000
PRICE_GROWTH = 1.033
HIGHEST_PRICE = 2_000_000_000  # must fit into 32 bits

# The game reads the price of the next level without a look whether there is one. 28 guns, if the player ever owns them
# all, allow 30 levels each in the short-time event.
LEVELS = 900

rows = ["level\tdps\tprice"]
for level in range(1, LEVELS + 1):
    dps = FIRST_DPS * DPS_GROWTH ** (level - 1)
    price = 0 if level == 1 else round(FIRST_PRICE * PRICE_GROWTH ** (level - 2), -2)
    rows.append(f"{level}\t{dps:.4g}\t{min(price, HIGHEST_PRICE):.0f}")

path = Path(__file__).parent.parent / "assets/Config/AllItem/ConfigUpgradeDPS.txt"
path.write_text("\n".join(rows) + "\n")
