#!/usr/bin/env python3
"""Names every include in src/ that looks upward or into the wing of what nothing opens, and every single object that
its users would have to compile. docs/conventions.md tells the rules."""
import pathlib
import re
import sys

FLOORS = ["engine terms core", "config", "game loading net services ui effects",
          "battle player zombies guns skills", "meta liveops shop ui/screens", "tutorial debug"]
FLOOR_OF = {folder: floor for floor, folders in enumerate(FLOORS) for folder in folders.split()}
WING = "unused/"  # it has the floors of the living game
STILL_USE_THE_WING = {
    "liveops/raid_boss/control_bot_player_info.cpp",  # whether the drone of the older mission panel is there
    "ui/parts/hint_arrow.cpp",  # whether an older popup is up
    "ui/screens/map/control_map_view.cpp",  # the bar that suggests quests, which a setting brings back
}  # takes no new ones
ROOT = pathlib.Path(__file__).resolve().parent.parent


def floor_of(path):
    steps = path.removeprefix(WING).split("/")
    return FLOOR_OF.get("/".join(steps[:2]), FLOOR_OF.get(steps[0]))


def faults_of(path, text):
    floor = floor_of(path)
    if floor is None:
        yield "its folder is on no floor"
        return
    for included in re.findall(r'^#include "(.*)"', text, re.M):
        if (floor == 0 or path.endswith(".h")) and (floor_of(included) or 0) > floor:
            yield f"includes {included} of floor {floor_of(included)} from floor {floor}"
        if included.startswith(WING) and not path.startswith(WING) and path not in STILL_USE_THE_WING:
            yield f"includes {included}, which nothing opens: move out of there what it needs"
    for name, body in re.findall(r"^class (\w+)[^\n]*[ :]Singleton<\1>(.*?)^};", text, re.M | re.S):
        if re.search(r"^    [\w:]+<[^(\n]*> \w+( = .*|{.*)?;", body, re.M) and f"~{name}();" not in body:
            yield f"{name} needs its destructor in its source file"


faults = [f"{file.relative_to(ROOT)}: {fault}"
          for file in sorted((ROOT / "src").rglob("*")) if file.suffix in (".h", ".cpp")
          for fault in faults_of(file.relative_to(ROOT / "src").as_posix(), file.read_text())]
sys.exit("\n".join(faults) or None)
