#!/usr/bin/env python3
"""A routine that waits within a condition, `if (co_await Load())`, crashes: g++ 12 lays out its memory wrongly. This names
those that do; a line before the condition serves."""
import re
import sys
from pathlib import Path

ROOT = Path(__file__).parent.parent
BALANCED = r"(?:[^()]|\((?:[^()]|\([^()]*\))*\))*?"
WITHIN = re.compile(r"\b(?:if|while|switch) \(" + BALANCED + r"\bco_await\b")
sys.exit("\n".join(f"{file.relative_to(ROOT)}:{number}: waits within a condition: do it on the line before"
                   for folder in ("engine", "src", "tests") for file in sorted(ROOT.glob(f"{folder}/**/*.cpp"))
                   for number, line in enumerate(file.read_text().splitlines(), 1) if WITHIN.search(line)) or None)
