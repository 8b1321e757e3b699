#!/usr/bin/env python3
"""Writes ConfigUpgradeDPS.txt: the damage per second of the player's guns at each level, and the price of the level.

All guns share one level. A victory pays 3,000 in the first mission and 11,000 in mission 40, so a player can buy a level after two or
three battles. The first levels are cheap: in the tutorial, a new player buys all of them and the first gun of the shop with the cash
that he starts with.

Later, each level costs 10 % more than the one before, but adds only 3.5 % damage. So twice as much cash makes a player much less than
twice as strong, and somebody who collects every reward doesn't become too strong for the enemies. The Outbreak lasts only two days and
has levels of its own, which grow faster.
"""
from dataclasses import dataclass
from pathlib import Path

FIRST_DPS = 100
TUTORIAL_LEVELS = 10
LOWEST_PRICE = 12_000  # of the levels after the tutorial

# The game looks up the price of the next level without checking whether there is one, so the table must be longer than anybody can get.
# Each gun allows 30 levels in the Outbreak, and there are 28 guns.
LEVELS = 900


@dataclass
class Curve:
    growth: list  # pairs: from this level on, each level multiplies the damage by this factor
    first_price: float  # where the prices would begin at level 2, if there were no tutorial and no lowest price
    price_growth: float
    highest_price: int

    def price(self, level):
        if level <= TUTORIAL_LEVELS:
            return 0 if level == 1 else 500 * level
        return min(max(round(self.first_price * self.price_growth ** (level - 2), -2), LOWEST_PRICE), self.highest_price)

    def write(self, path):
        rows, dps = ["level\tdps\tprice"], FIRST_DPS
        for level in range(1, LEVELS + 1):
            rows.append(f"{level}\t{dps:.4g}\t{self.price(level):.0f}")
            dps *= [factor for first, factor in self.growth if first <= level][-1]
        path.write_text("\n".join(rows) + "\n")


# The prices of the ranks begin where the highest price of the levels ends (docs/balance.md).
CAMPAIGN = Curve([(1, 1.12), (15, 1.035)], 1_470, 1.1, 26_900_000)
OUTBREAK = Curve([(1, 1.12)], 6_000, 1.033, 2_000_000_000)  # the game stores prices in 32 bits

ASSETS = Path(__file__).parent.parent / "assets"
CAMPAIGN.write(ASSETS / "Config/AllItem/ConfigUpgradeDPS.txt")
for bundle in ASSETS.glob("bundles/EventShortTimeForm*Config*"):
    OUTBREAK.write(bundle / "ConfigUpgradeDPS.txt")
