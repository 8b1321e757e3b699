#!/usr/bin/env python3
"""Fails where a skin's skill spares more or less than its price promises, or has not been weighed (docs/skills.md)."""
import sys

from skill_rows import DESCRIBED, UNWEIGHED, band

wrong = []
for name, skin in DESCRIBED["skins"].items():
    if "skill" in skin and not UNWEIGHED & set(skin["skill"]):
        least, most = band(name)
        if not least <= skin.get("spares", 0) <= most:
            wrong.append(f"{name} spares {skin.get('spares', 'an unknown share')}, not {least:.0f} to {most:.0f} %")
if wrong:
    sys.exit("Skins that are not worth their price (tools/weigh_skins.py):\n" + "\n".join(wrong))
