#!/usr/bin/env python3
"""Writes which content bundles are fetched ahead: in the background, and by the two buttons of the settings."""
import re
from pathlib import Path

ASSETS = Path(__file__).parent.parent / "assets"
PACKAGED = {"FirstBundle", "ABTest2024", "ResourceString", "EnvironmentFx"}  # the start needs them
AHEAD = ["XRay", "ZombieEquipment_New", "Z_Animator_Normal", "CardSystem", "TowerMode", "Convoy"]  # the next features

bundles = sorted(folder.name for folder in (ASSETS / "bundles").iterdir() if folder.is_dir() and folder.name not in PACKAGED)


def is_look(name):
    """Skins and what their skills need: the missions can do without."""
    return re.search(r"_\d+$", name) or name.startswith("Skill_")


def write(name, names):
    (ASSETS / "Config" / f"{name}.txt").write_text("".join(f"{bundle}.qzobj\n" for bundle in names))


write("ListBundlePreDownload", [name for name in AHEAD if name in bundles])
write("ListBundleToDownload100Missions", [name for name in bundles if not is_look(name)])
write("ListBundleToDownloadAll", bundles)
