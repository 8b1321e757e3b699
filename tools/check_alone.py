#!/usr/bin/env python3
"""Compiles each changed source file of the game and the tests by itself. Otherwise nobody would notice a missing include, because the
build compiles neighbouring files as one.

  check_alone.py                   the files that differ from main
  check_alone.py --since COMMIT    the files that differ from this commit; all files if the history doesn't have it
  check_alone.py FILE...           these files
  check_alone.py --all             all files, which takes a quarter of an hour on eight cores

CXX=clang++ uses another compiler."""
import json
import os
import re
import shlex
import subprocess
import sys
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

ROOT = Path(__file__).parent.parent
FOLDERS = "src", "tests"
preset = os.environ.get("ORVALE_BUILD", "dev")


def lines_of(*command):
    return subprocess.run(command, cwd=ROOT, capture_output=True, text=True).stdout.splitlines()


def compiles(file):
    options = re.findall(r"(?:-I|-isystem |-D)\S+", commands.get(str(ROOT / file), usual))
    run = subprocess.run([os.environ.get("CXX", "c++"), "-std=c++20", *shlex.split(" ".join(options)), "-fsyntax-only", "-w", file],
                         cwd=ROOT, capture_output=True, text=True)
    return None if run.returncode == 0 else "\n".join(
        [f"{file} doesn't compile by itself. An include is probably missing:", *[line for line in run.stderr.splitlines() if "error:" in line][:4]])


asked = sys.argv[1:]
base = "main"
if asked[:1] == ["--since"]:
    base = asked[1]
    asked = [] if lines_of("git", "rev-parse", "--verify", "--quiet", base + "^{commit}") else ["--all"]
if asked == ["--all"]:
    files = [path.relative_to(ROOT).as_posix() for folder in FOLDERS for path in ROOT.glob(f"{folder}/**/*.cpp")]
elif asked:
    files = asked
else:
    changed = [f"{folder}/*.cpp" for folder in FOLDERS]
    files = lines_of("git", "diff", "--name-only", "--diff-filter=d", "--merge-base", base, "--", *changed)
    files += lines_of("git", "ls-files", "--others", "--exclude-standard", "--", *changed)
if files:
    commands = {entry["file"]: entry["command"] for entry in json.loads((ROOT / "build" / preset / "compile_commands.json").read_text())}
    # A file that is built together with others has no command of its own, so any command of the game serves.
    usual = next(command for command in commands.values() if "/game.dir/" in command)
    with ThreadPoolExecutor(int(os.environ.get("JOBS") or lines_of("nproc")[0])) as pool:
        faults = list(filter(None, pool.map(compiles, sorted(files))))
    print(f"{len(files) - len(faults)} of {len(files)} files compile alone")
    sys.exit("\n".join(faults) or None)
