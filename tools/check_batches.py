#!/usr/bin/env python3
"""Players' builds compile up to 32 neighbouring source files as one (CMakeLists.txt), so what is local to a file needs a
name that its neighbours don't have. This names those that could clash, before such a build stops at them."""
import re
import sys
from collections import defaultdict
from pathlib import Path

BATCH = 32
ROOT = Path(__file__).parent.parent
NAMESPACE = re.compile(r"^(?:inline )?namespace(?: ([\w:]+))? \{$")
TYPE = re.compile(r"^(?:struct|enum class|class|enum) (\w+)[^;]*\{")
FUNCTION = re.compile(r"^[\w:<>,*& ]*?[\w>*&] (\w+)\((.*)")
VALUES = re.compile(r"\b(k[A-Z]\w*)(?:\[\w*\])* ?[={]")


def locals_of(file):
    """Names in unnamed namespaces, with their scope; functions with their parameters, which may differ."""
    scopes = []
    lines = file.read_text().splitlines()
    for i, line in enumerate(lines):
        if opened := NAMESPACE.match(line):
            scopes.append(opened[1] or "")
        elif line.startswith("}  // namespace") and scopes:
            scopes.pop()
        elif "" in scopes and line[:1].strip() and not line.startswith(("//", "#", "}")):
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


owners = defaultdict(list)
files = sorted(ROOT.glob("src/**/*.cpp"))
for place, file in enumerate(files):
    for name in set(locals_of(file)):
        owners[name].append(place)
clashes = [f"{name} is local to {files[one].relative_to(ROOT)} and to {files[other].relative_to(ROOT)}: rename it in one of them"
           for (_, name), places in owners.items() for one, other in zip(places, places[1:]) if other - one < BATCH]
sys.exit("\n".join(clashes) or None)
