#!/usr/bin/env python3
"""Checks that what the documentation names exists: the targets of links with their headings, and the paths, file names and code
names in backticks. Blocks of sample code are not checked, because they name things that the reader is about to add. A name that a
page's samples contain may therefore stand in its text, too."""
import re
import sys
from functools import cache
from pathlib import Path

ROOT = Path(__file__).resolve().parent.parent
PAGES = [ROOT / "README.md", ROOT / "tours/README.md", *sorted((ROOT / "docs").glob("*.md"))]
# Names that the pages invent for their examples, but that no sample code contains, and names from outside of the project.
EXAMPLES = {"Popup_Gift", "GiftIcon", "gift_record", "EST_gift_record", "ConfigResourceString_FR", "ConfigToy__A"}
MADE_BY_THE_BUILD = ("build/", "assets/Sound/")
CODE = {".cpp", ".h", ".py", ".sh", ".json", ".txt", ".proto", ".toml", ".awk", ".glsl", ""}

FILES = [path.relative_to(ROOT).as_posix() for top in ROOT.iterdir() if top.name not in {".git", ".cache", "build"}
         for path in ([top] if top.is_file() else top.rglob("*")) if path.is_file()]


@cache
def places():
    """Every file and folder, with and without the file's extension, by each end of its path: "a/b/c.h" is also "b/c.h" and "c"."""
    found = set()
    for file in FILES:
        steps = file.split("/")
        for end in range(1, len(steps) + 1):
            last = steps[end - 1]
            names = {last, last.split(".")[0]} if end == len(steps) else {last}
            for begin in range(end):
                found.update("/".join([*steps[begin:end - 1], name]) for name in names)
    return found


@cache
def words():
    """All words of the code and the data in use, and those that only src/unused/ has."""
    used, unused = set(), set()
    for file in FILES:
        if not file.endswith(".md") and Path(file).suffix in CODE:
            found = re.findall(r"\w+", (ROOT / file).read_text(errors="replace"))
            (unused if file.startswith("src/unused/") else used).update(found)
    return used, unused - used


@cache
def is_written_by_the_game(name):
    """Whether the code names this file, as it does with saves and logs."""
    return any(f'"{name}"' in (ROOT / file).read_text() for file in FILES if file.endswith((".cpp", ".h")))


@cache
def headings(page):
    """The anchors of a page's headings, as links name them."""
    titles = re.findall(r"^#+ (.*)", re.sub(r"^```.*?^```", "", page.read_text(), flags=re.M | re.S), re.M)
    return {re.sub(r"[^\w\- ]", "", title.lower()).replace(" ", "-") for title in titles}


def fault_of_link(page, target):
    if re.match(r"\w+:", target):
        return None
    path, _, heading = target.partition("#")
    goal = (page.parent / path).resolve() if path else page
    if not goal.exists():
        return f"links to {target}, which does not exist"
    if heading and heading not in headings(goal):
        return f"links to {target}, but the page has no such heading"
    return None


def is_path(text):
    return re.fullmatch(r"[\w./*…-]+", text) and ("/" in text or re.search(r"\w\.(h|cpp|py|sh|json|txt|md|toml)$", text))


def is_known(name, samples):
    """A name may also be the beginning of others ("Popup_", "SupplyDepot…"), their end ("_Easy"), or have something that the game adds
    at its end ("LuckyWheel_5", "damaged_GUN")."""
    used, unused = words()
    if name.endswith("…"):
        return any(word.startswith(name[:-1]) for word in used)
    if name in used or name in unused or name in samples or name in EXAMPLES or name in places() or f"DISABLED_{name}" in used:
        return True
    part = re.sub(r"(?<=_)(\d+|[A-Z]+)$", "", name)
    return (part.endswith("_") or part.startswith("_")) and any(part in word for word in used)


def faults_of_name(text, line, samples):
    """Checks a text in backticks: a path, or else each name of code in it."""
    if is_path(text):
        path = text.removeprefix("./").rstrip("/")
        if set(re.findall(r"\w+", path)) & EXAMPLES or path.startswith(MADE_BY_THE_BUILD) or re.search(r"[A-Z]{3,}\b|…", path) or path.startswith(("/", "~")):
            return  # made by the build, an example such as tours/NAME.txt, or outside of the project
        pattern = re.compile(re.escape(path).replace(r"\*", "[^/]*"))
        name = path.split("/")[-1]
        is_in_sample = name.split(".")[0] in samples
        if path not in places() and not is_in_sample and not is_written_by_the_game(name) and \
                not ("*" in path and any(pattern.fullmatch(place) for place in places())):
            yield f"names the path {text}, which does not exist"
        return
    _, unused = words()
    text = re.sub(r"-D(?=[A-Z])", "", text)  # an option of the build
    for name in re.findall(r"(?:\b[A-Za-z_]*[a-z][A-Z]\w*|\b\w+_\w+|\b[A-Z][a-z]\w+)…?", text):
        if not is_known(name, samples):
            yield f"names {name}, which the code does not have"
        elif name in unused and name not in samples and "unused" not in line:
            yield f"names {name}, which only src/unused/ has"


def faults_of(page):
    in_sample = False
    text = page.read_text()
    samples = set(re.findall(r"\w+", " ".join(re.findall(r"^ *```.*?^ *```", text, re.M | re.S))))
    for number, line in enumerate(text.splitlines(), 1):
        if line.lstrip().startswith("```"):
            in_sample = not in_sample
        elif not in_sample:
            found = [fault_of_link(page, target) for target in re.findall(r"\]\(([^)\s]+)\)", line)]
            for name in re.findall(r"`([^`]+)`", line):
                found += faults_of_name(name, line, samples)
            yield from (f"{page.relative_to(ROOT)}:{number}: {fault}" for fault in found if fault)


sys.exit("\n".join(fault for page in PAGES if page.exists() for fault in faults_of(page)) or None)
