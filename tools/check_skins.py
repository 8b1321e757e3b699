#!/usr/bin/env python3
"""Fails if two skins have the same name, if two skins of one gun look alike, or if the skill of a skin is stronger or weaker than its
price allows (docs/skills.md)."""
import sys
from collections import defaultdict
from itertools import combinations
from math import dist

from skill_rows import DESCRIBED, UNWEIGHED, band

SEEN = dict(body=2, metal=2, dark=1, trim=1)  # how much of a gun has each colour, compared with the others
LEAST_APART = 40  # the smallest difference between two skins, from 0 for the same colours to 255 and more


def apart(one, other):
    """How much the colours of two skins differ, on average over the gun."""
    looks = [DESCRIBED["palettes"].get(skin.get("palette"), {}) | skin.get("colours", {}) for skin in (one, other)]
    parts = [share * dist(*(bytes.fromhex(look[colour][1:]) for look in looks)) for colour, share in SEEN.items()]
    return sum(parts) / sum(SEEN.values())


wrong, named = [], defaultdict(list)
for name, skin in DESCRIBED["skins"].items():
    for language, text in skin["name"].items():
        named[language, text].append(name)
    if "skill" in skin and not UNWEIGHED & set(skin["skill"]):
        least, most = band(name)
        if not least <= skin.get("spares", 0) <= most:
            wrong.append(f"{name} spares {skin.get('spares', 'an unknown share')}, not {least:.0f} to {most:.0f} % (tools/weigh_skins.py)")
wrong += [f"{' and '.join(skins)} are both called {text}" for (_, text), skins in named.items() if len(skins) > 1]
wrong += [f"{one} and {other} look alike" for one, other in combinations(DESCRIBED["skins"], 2)
          if one.rsplit("_", 1)[0] == other.rsplit("_", 1)[0]
          and apart(DESCRIBED["skins"][one], DESCRIBED["skins"][other]) < LEAST_APART]
if wrong:
    sys.exit("\n".join(wrong))
