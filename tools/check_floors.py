#!/usr/bin/env python3
"""Names every include in src/ that looks upward or into the wing of what nothing opens, every template of the living game that
needs a type of that wing, and every single object that its users would have to compile. docs/conventions.md tells the rules."""
import json
import pathlib
import re
import sys

FLOORS = ["engine terms core", "config", "game loading net services ui effects",
          "battle player zombies guns skills", "meta liveops shop ui/screens", "tutorial debug"]
FLOOR_OF = {folder: floor for floor, folders in enumerate(FLOORS) for folder in folders.split()}
WING = "unused/"  # it has the floors of the living game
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
        if included.startswith(WING) and not path.startswith(WING):
            yield f"includes {included}, which nothing opens: move out of there what it needs"
    for name, body in re.findall(r"^class (\w+)[^\n]*[ :]Singleton<\1>(.*?)^};", text, re.M | re.S):
        if re.search(r"^    [\w:]+<[^(\n]*> \w+( = .*|{.*)?;", body, re.M) and f"~{name}();" not in body:
            yield f"{name} needs its destructor in its source file"


def names_in(tree):
    """Keys, and texts that are no keys, each marked."""
    if isinstance(tree, dict):
        for key, value in tree.items():
            yield True, key
            yield from names_in(value)
    elif isinstance(tree, list):
        for value in tree:
            yield from names_in(value)
    elif isinstance(tree, str):
        yield False, tree


def templates_of_the_wing():
    """Templates whose types players' builds lack, and that these builds load all the same."""
    described, named = {True: set(), False: set()}, set()
    for file in (ROOT / "src").rglob("*.cpp"):
        text, is_wing = file.read_text(), (ROOT / "src" / WING) in file.parents
        described[is_wing] |= set(re.findall(r"^DESCRIBE\w*\((\w+)", text, re.M))
        if not is_wing:
            named |= set(re.findall(r'"([\w/]+/\w+)"', text))
            named |= {f"UI/{screen}/{screen}" for screen in re.findall(r"^DESCRIBE_WRAPPER\((\w+)View\b", text, re.M)}
    missing, wing = described[True] - described[False], {}
    for file in (ROOT / "assets").rglob("*.json"):
        names = set(names_in(json.loads(file.read_text())))
        if types := {name for is_key, name in names if is_key} & missing:
            wing[file.relative_to(ROOT / "assets").with_suffix("").as_posix()] = types
        elif "Unused" not in file.parts:
            named |= {name for is_key, name in names if not is_key}
    return [f"assets/{name}.json: the game loads it, and it needs {', '.join(sorted(types))} of src/{WING}"
            for name, types in sorted(wing.items()) if name in named]


faults = [f"{file.relative_to(ROOT)}: {fault}"
          for file in sorted((ROOT / "src").rglob("*")) if file.suffix in (".h", ".cpp")
          for fault in faults_of(file.relative_to(ROOT / "src").as_posix(), file.read_text())]
sys.exit("\n".join(faults + templates_of_the_wing()) or None)
