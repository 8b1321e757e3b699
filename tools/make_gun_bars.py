#!/usr/bin/env python3
"""Draws the bars of the gun shop: writes the column progressShow of ConfigUpgradeWeapon, so that of two guns
the one with the better number has the longer bar. Run it after a change of any gun's numbers."""
import tables

FIRES, GUNS = "AllItem/ConfigUpgradeWeapon_4.43.txt", "AllItem/ConfigWeapon_4.92.txt"


def numbers(fires, reload):
    """What the shop shows: damage, clip, shots a minute, and the reload's speed, as a short one is good."""
    interval, clip = float(fires["fireRate"]), int(fires["maxClip"])
    cycle = interval / 1000 * (clip - 1) + reload
    bullets = float(fires["dps"]) * int(fires["bulletCount"]) * clip * (1 + float(fires["fatalPercent"]) / 100)
    return cycle / bullets, clip, 1 / interval, 1 / reload


rows = tables.read(FIRES)
reloads = {gun["idItem"]: float(gun["timeReload"]) / 1000 for gun in tables.read(GUNS)}
shown = [numbers(row, reloads[row["idItem"]]) for row in rows]
best = [max(column) for column in zip(*shown)]
for row, values in zip(rows, shown):
    parts = [round(100 * (value / most) ** 0.5) for value, most in zip(values, best)]  # the root keeps short ones visible
    row["progressShow"] = ";".join(f"{part}:0:{100 - part}" for part in parts)
tables.write(FIRES, rows)
