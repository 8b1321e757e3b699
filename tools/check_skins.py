#!/usr/bin/env python3
"""Fails where two skins have one name, or where a skin's skill spares more or less than its price promises (docs/skills.md)."""
import sys
from collections import defaultdict

from skill_rows import DESCRIBED, UNWEIGHED, band

wrong, named = [], defaultdict(list)
for name, skin in DESCRIBED["skins"].items():
    for language, text in skin["name"].items():
        named[language, text].append(name)
    if "skill" in skin and not UNWEIGHED & set(skin["skill"]):
        least, most = band(name)
        if not least <= skin.get("spares", 0) <= most:
            wrong.append(f"{name} spares {skin.get('spares', 'an unknown share')}, not {least:.0f} to {most:.0f} % (tools/weigh_skins.py)")
wrong += [f"{' and '.join(skins)} are both called {text}" for (_, text), skins in named.items() if len(skins) > 1]
if wrong:
    sys.exit("\n".join(wrong))
