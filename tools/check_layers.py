#!/usr/bin/env python3
"""Checks the layers of the code in src/, which docs/conventions.md describes. It reports
- includes of a higher layer, and includes of src/unused/ from code in use,
- templates of the game that need a type from src/unused/,
- files that nothing uses any more and that belong in src/unused/,
- singletons that lack a destructor in their source file, so that every user of the header would have to compile it."""
import json
import pathlib
import re
import sys
from collections import defaultdict

LAYERS = ["engine terms core", "config", "game loading net services ui effects",
          "battle player zombies guns skills", "meta liveops shop ui/screens", "tutorial debug"]
LAYER_OF = {folder: layer for layer, folders in enumerate(LAYERS) for folder in folders.split()}
UNUSED = "unused/"  # holds the same folders, and so the same layers, as src/ itself
ROOT = pathlib.Path(__file__).resolve().parent.parent


def layer_of(path):
    steps = path.removeprefix(UNUSED).split("/")
    return LAYER_OF.get("/".join(steps[:2]), LAYER_OF.get(steps[0]))


def faults_of(path, text):
    layer = layer_of(path)
    if layer is None:
        yield "its folder belongs to no layer: add it to LAYERS in tools/check_layers.py"
        return
    for included in re.findall(r'^#include "(.*)"', text, re.M):
        if (layer == 0 or path.endswith(".h")) and (layer_of(included) or 0) > layer:
            yield f"is in layer {layer} and includes {included} of layer {layer_of(included)}"
        if included.startswith(UNUSED) and not path.startswith(UNUSED):
            yield f"includes {included}: first move what it needs out of src/{UNUSED}"
    for name, body in re.findall(r"^class (\w+)[^\n]*[ :]Singleton<\1>(.*?)^};", text, re.M | re.S):
        if re.search(r"^    [\w:]+<[^(\n]*> \w+( = .*|{.*)?;", body, re.M) and f"~{name}();" not in body:
            yield f"{name} needs its destructor in its source file"


def names_in(tree):
    """Gives every key of a JSON tree as (True, key), and every other text as (False, text)."""
    if isinstance(tree, dict):
        for key, value in tree.items():
            yield True, key
            yield from names_in(value)
    elif isinstance(tree, list):
        for value in tree:
            yield from names_in(value)
    elif isinstance(tree, str):
        yield False, tree


def templates_of_unused_code():
    """Finds templates that the game loads although their types are in src/unused/, which the players' build leaves out."""
    described, named = {True: set(), False: set()}, set()
    for path, text in FILES.items():
        if not path.endswith(".cpp"):
            continue
        is_wing = path.startswith(UNUSED)
        described[is_wing] |= set(re.findall(r"^DESCRIBE\w*\((\w+)", text, re.M))
        if not is_wing:
            named |= set(re.findall(r'"([\w/]+/\w+)"', text))
            named |= {f"UI/{screen}/{screen}" for screen in re.findall(r"^DESCRIBE_WRAPPER\((\w+)View\b", text, re.M)}
    missing, found = described[True] - described[False], {}
    for file, names in ASSETS.items():
        if types := {name for is_key, name in names if is_key} & missing:
            found[file.relative_to(ROOT / "assets").with_suffix("").as_posix()] = types
        elif "Unused" not in file.parts:
            named |= {name for is_key, name in names if not is_key}
    return [f"assets/{name}.json: the game loads it, and it needs {', '.join(sorted(types))} of src/{UNUSED}"
            for name, types in sorted(found.items()) if name in named]


def unused_files():
    """Finds files that the game can't reach: nothing but src/unused/, tests and other such files includes the header, and neither
    code in use nor a template names its types."""
    in_use = {path: text for path, text in FILES.items() if not path.startswith(UNUSED)}
    in_use |= {file.as_posix(): file.read_text() for file in (ROOT / "app").rglob("*.cpp")}
    named = {name for file, names in ASSETS.items() if "Unused" not in file.parts for is_key, name in names if is_key}
    users = defaultdict(set)  # of a header, and of a type that is only declared
    for path, text in in_use.items():
        for name in re.findall(r'^#include "(.*)"|\b(?:class|struct) (\w+)(?=[;>])', text, re.M):
            users["".join(name)].add(path)
    found, before = set(), None
    while before != len(found):
        before = len(found)
        for path in in_use:
            source = path.removesuffix("h") + "cpp"
            types = set(re.findall(r"^(?:class |struct |\w+_WRAPPER\()(\w+)\b(?!;)", in_use[path], re.M))
            if path.endswith(".h") and not types & named and not set().union(*(users[name] for name in types | {path})) - found - {path, source}:
                found |= {path, source}
    return [f"src/{path}: the game doesn't use it, so it belongs in src/{UNUSED}" for path in sorted(found & in_use.keys())]


FILES = {file.relative_to(ROOT / "src").as_posix(): file.read_text()
         for file in sorted((ROOT / "src").rglob("*")) if file.suffix in (".h", ".cpp")}
ASSETS = {file: set(names_in(json.loads(file.read_text()))) for file in (ROOT / "assets").rglob("*.json")}
faults = [f"src/{path}: {fault}" for path, text in FILES.items() for fault in faults_of(path, text)]
sys.exit("\n".join(faults + templates_of_unused_code() + unused_files()) or None)
