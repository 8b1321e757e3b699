#!/usr/bin/env python3
"""Writes the lists of content bundles that the game downloads before they are needed: in the background, and with the two download
buttons in the settings."""
import re
from pathlib import Path

ASSETS = Path(__file__).parent.parent / "assets"
BUILT_IN = {"FirstBundle", "ABTest2024", "ResourceString", "EnvironmentFx"}  # the game needs these to start, so they are installed with it
IN_BACKGROUND = ["XRay", "ZombieEquipment_New", "Z_Animator_Normal", "CardSystem", "TowerMode", "Convoy"]  # features that a new player soon meets

bundles = sorted(folder.name for folder in (ASSETS / "bundles").iterdir() if folder.is_dir() and folder.name not in BUILT_IN)


def is_for_skins(name):
    """True for skins and for what their skills show. The missions don't need these."""
    return re.search(r"_\d+$", name) or name.startswith("Skill_")


def write(name, names):
    (ASSETS / "Config" / f"{name}.txt").write_text("".join(f"{bundle}.qzobj\n" for bundle in names))


write("ListBundlePreDownload", [name for name in IN_BACKGROUND if name in bundles])
write("ListBundleToDownload100Missions", [name for name in bundles if not is_for_skins(name)])
write("ListBundleToDownloadAll", bundles)
