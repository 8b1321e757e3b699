#!/usr/bin/env python3
"""Finds names that are local to two neighbouring source files. Neighbours are compiled as one (a unity build, see CMakeLists.txt), where
such names clash. The check also reports clashes that only appear when another file comes between the neighbours."""
import re
import sys
from collections import Counter, defaultdict
from pathlib import Path

ROOT = Path(__file__).parent.parent
BATCHES = {"src": 32, "engine": 8, "tests": 8}  # how many files are compiled as one at most; for src in the live build
NAMESPACE = re.compile(r"^(?:inline )?namespace(?: ([\w:]+))? \{$")
TYPE = re.compile(r"^(?:struct|enum class|class|enum) (\w+)[^;]*\{")
FUNCTION = re.compile(r"^[\w:<>,*& ]*?[\w>*&] (\w+)\((.*)")
USING = re.compile(r"^using ([^=;]*);", re.MULTILINE)
ALIAS = re.compile(r"^using (\w+) = ", re.MULTILINE)
VALUES = re.compile(r"\b(k[A-Z]\w*)(?:\[\w*\])* ?[={]")


def locals_of(file):
    """Gives the names in a file's unnamed namespaces, each with its scope. Functions have their parameters in the name, because
    two functions with different parameters don't clash."""
    scopes = []
    lines = file.read_text().splitlines()
    for i, line in enumerate(lines):
        if opened := NAMESPACE.match(line):
            scopes.append(opened[1] or "")
        elif line.startswith("}  // namespace") and scopes:
            scopes.pop()
        elif "" in scopes and line[:1].strip() and not line.startswith(("//", "#", "}", "public:", "protected:", "private:")):
            scope = "::".join(scopes)
            if found := TYPE.match(line):
                yield scope, found[1]
            elif "(" in line.split("=")[0] and (found := FUNCTION.match(line)):
                rest, j = found[2], i
                while rest.count("(") >= rest.count(")") and j + 1 < len(lines):
                    j += 1
                    rest += " " + lines[j].strip()
                parameters = [part.strip().rsplit(" ", 1)[0] for part in rest[:rest.rindex(")")].split(",")] if ")" in rest else []
                yield scope, f"{found[1]}({', '.join(parameters)})"
            else:
                statement, j = line, i
                while not statement.rstrip().endswith((";", "{")) and j + 1 < len(lines):
                    j += 1
                    statement += " " + lines[j].strip()
                for name in VALUES.findall(re.sub(r"\{[^{}]*\}|\([^()]*\)", "{", statement)):
                    yield scope, name


def brought_in(file):
    """Gives the names that the file brings in with `using`. Its neighbours may bring in the same name, but may not define one."""
    return {part.strip().rsplit("::", 1)[-1] for names in USING.findall(file.read_text()) for part in names.split(",") if "::" in part}


def clashes_below(top, batch):
    counts, owners, users, aliases = Counter(), defaultdict(list), defaultdict(list), defaultdict(list)
    for file in sorted((ROOT / top).rglob("*.cpp")):
        # Only the live build mixes files of several folders, and it leaves out src/unused/.
        batches = top if top == "src" and "unused" not in file.parts else file.parent
        counts[batches] += 1
        place = counts[batches], file.relative_to(ROOT)
        for name in set(locals_of(file)):
            owners[batches, name].append(place)
        for name in brought_in(file):
            users[batches, name].append(place)
        for name in ALIAS.findall(file.read_text()):
            aliases[batches, name].append(place)
    for (batches, (_, name)), files in owners.items():
        for (place, first), (next_place, second) in zip(files, files[1:]):
            if next_place - place < batch:
                yield f"{name} is local to {first} and to {second}: rename it in one of them"
        for place, first in files:
            for other_place, second in users[batches, name]:
                if 0 < abs(other_place - place) < batch:
                    yield f"{name} is local to {first}, and {second} uses another {name}: rename it in the first"
            for other_place, second in aliases[batches, name.split("(")[0]]:
                if 0 < abs(other_place - place) < batch:
                    yield f"{name} is local to {first}, and {second} has a type of that name: rename it in the first"


sys.exit("\n".join(clash for top, batch in BATCHES.items() for clash in clashes_below(top, batch)) or None)
