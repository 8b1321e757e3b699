#!/usr/bin/env python3
"""Finds routines that wait inside a condition, such as `if (co_await Load())`. They crash, because g++ 12 lays out their memory wrongly.
The solution is to wait on the line before: `const bool isLoaded = co_await Load();`."""
import re
import sys
from pathlib import Path

ROOT = Path(__file__).parent.parent
BALANCED = r"(?:[^()]|\((?:[^()]|\([^()]*\))*\))*?"
WITHIN = re.compile(r"\b(?:if|while|switch) \(" + BALANCED + r"\bco_await\b")
sys.exit("\n".join(f"{file.relative_to(ROOT)}:{number}: waits inside a condition: move the co_await to the line before"
                   for folder in ("engine", "src", "tests") for file in sorted(ROOT.glob(f"{folder}/**/*.cpp"))
                   for number, line in enumerate(file.read_text().splitlines(), 1) if WITHIN.search(line)) or None)
