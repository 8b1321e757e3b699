#!/usr/bin/env python3
"""Writes ConfigUpgradeDPS.txt: what the player's guns do at each level, and what it costs.

All guns share one level. A battle pays 3,000 at first and 11,000 in mission 40, so a level takes two or three battles. The
first ones are cheap: the tutorial buys them all, and the first gun of the shop, with the money that a new player has.

Later levels do a little less more than they cost more. So twice the cash is about twice the strength, and who takes all that the
game pays doesn't leave his enemies behind. The Outbreak, which is over in two days, has steeper levels of its own.
"""
from dataclasses import dataclass
from pathlib import Path

FIRST_DPS = 100
TUTORIAL_LEVELS = 10
LOWEST_PRICE = 12_000  # after those

# The game reads the price of the next level without a look whether there is one. 28 guns, if the player ever owns them
# all, allow 30 levels each in the short-time event.
LEVELS = 900


@dataclass
class Curve:
    growth: list  # (from which level on, how much more the next one does)
    first_price: float  # where the curve of the later ones would begin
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
            dps *= [rate for first, rate in self.growth if first <= level][-1]
        path.write_text("\n".join(rows) + "\n")


# The highest price is the one at which the ranks' prices go on.
CAMPAIGN = Curve([(1, 1.12), (15, 1.035)], 4_200, 1.05, 26_900_000)
OUTBREAK = Curve([(1, 1.12)], 6_000, 1.033, 2_000_000_000)  # must fit into 32 bits

ASSETS = Path(__file__).parent.parent / "assets"
CAMPAIGN.write(ASSETS / "Config/AllItem/ConfigUpgradeDPS.txt")
for bundle in ASSETS.glob("bundles/EventShortTimeForm*Config*"):
    OUTBREAK.write(bundle / "ConfigUpgradeDPS.txt")
