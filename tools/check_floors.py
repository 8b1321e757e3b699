#!/usr/bin/env python3
"""Names every include in src/ that looks upward or into the wing of what nothing opens, every template of the living game that
needs a type of that wing, every file that belongs there, and every single object that its users would have to compile.
docs/conventions.md tells the rules."""
import json
import pathlib
import re
import sys
from collections import defaultdict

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
    for path, text in FILES.items():
        if not path.endswith(".cpp"):
            continue
        is_wing = path.startswith(WING)
        described[is_wing] |= set(re.findall(r"^DESCRIBE\w*\((\w+)", text, re.M))
        if not is_wing:
            named |= set(re.findall(r'"([\w/]+/\w+)"', text))
            named |= {f"UI/{screen}/{screen}" for screen in re.findall(r"^DESCRIBE_WRAPPER\((\w+)View\b", text, re.M)}
    missing, wing = described[True] - described[False], {}
    for file, names in ASSETS.items():
        if types := {name for is_key, name in names if is_key} & missing:
            wing[file.relative_to(ROOT / "assets").with_suffix("").as_posix()] = types
        elif "Unused" not in file.parts:
            named |= {name for is_key, name in names if not is_key}
    return [f"assets/{name}.json: the game loads it, and it needs {', '.join(sorted(types))} of src/{WING}"
            for name, types in sorted(wing.items()) if name in named]


def belongs_in_the_wing():
    """Headers that only the wing, tests or others of their sort include, and whose types no living file and no template names."""
    living = {path: text for path, text in FILES.items() if not path.startswith(WING)}
    living |= {file.as_posix(): file.read_text() for file in (ROOT / "app").rglob("*.cpp")}
    named = {name for file, names in ASSETS.items() if "Unused" not in file.parts for is_key, name in names if is_key}
    users = defaultdict(set)  # of a header, and of a type that is only declared
    for path, text in living.items():
        for name in re.findall(r'^#include "(.*)"|\b(?:class|struct) (\w+)(?=[;>])', text, re.M):
            users["".join(name)].add(path)
    found, before = set(), None
    while before != len(found):
        before = len(found)
        for path in living:
            source = path.removesuffix("h") + "cpp"
            types = set(re.findall(r"^(?:class |struct |\w+_WRAPPER\()(\w+)\b(?!;)", living[path], re.M))
            if path.endswith(".h") and not types & named and not set().union(*(users[name] for name in types | {path})) - found - {path, source}:
                found |= {path, source}
    return [f"src/{path}: nothing opens it, so it belongs in src/{WING}" for path in sorted(found & living.keys())]


FILES = {file.relative_to(ROOT / "src").as_posix(): file.read_text()
         for file in sorted((ROOT / "src").rglob("*")) if file.suffix in (".h", ".cpp")}
ASSETS = {file: set(names_in(json.loads(file.read_text()))) for file in (ROOT / "assets").rglob("*.json")}
faults = [f"src/{path}: {fault}" for path, text in FILES.items() for fault in faults_of(path, text)]
sys.exit("\n".join(faults + templates_of_the_wing() + belongs_in_the_wing()) or None)
