#!/usr/bin/env python3
"""Calculates the bars that the gun shop shows for damage, clip, rate of fire and reload time. Run it after you have changed the numbers of
a gun. It writes the column progressShow of ConfigUpgradeWeapon, so that the gun with the better value always has the longer bar."""
import tables

FIRING, GUNS = "AllItem/ConfigUpgradeWeapon_4.43.txt", "AllItem/ConfigWeapon_4.92.txt"


def bar_values(row, reload_seconds):
    """Damage, clip size, rate of fire and speed of reloading. A higher value is always better, so times are turned into speeds."""
    interval, clip = float(row["fireRate"]), int(row["maxClip"])  # the interval is in milliseconds
    # As in GunSystem::GetGunDamage: with the player's fire power, all guns do the same damage per second. The bullets of a clip share
    # what they have to do until the next clip is loaded. A gun with a higher "dps" does less.
    seconds_per_clip = interval / 1000 * (clip - 1) + reload_seconds
    shares_per_clip = float(row["dps"]) * int(row["bulletCount"]) * clip * (1 + float(row["fatalPercent"]) / 100)
    return seconds_per_clip / shares_per_clip, clip, 1 / interval, 1 / reload_seconds


rows = tables.read(FIRING)
reload_seconds = {gun["idItem"]: float(gun["timeReload"]) / 1000 for gun in tables.read(GUNS)}
values_by_gun = [bar_values(row, reload_seconds[row["idItem"]]) for row in rows]
best = [max(column) for column in zip(*values_by_gun)]
for row, values in zip(rows, values_by_gun):
    lengths = [round(100 * (value / most) ** 0.5) for value, most in zip(values, best)]  # the root keeps short bars visible
    row["progressShow"] = ";".join(f"{length}:0:{100 - length}" for length in lengths)
tables.write(FIRING, rows)
