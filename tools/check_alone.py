#!/usr/bin/env python3
"""Compiles each changed source file of the game alone, so that it doesn't live on what its neighbours in a batch include.
Changed is what differs from main; --all takes every file, which needs a quarter of an hour on eight cores, and names take those.
CXX=clang++ asks another compiler."""
import json
import os
import re
import shlex
import subprocess
import sys
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

ROOT = Path(__file__).parent.parent
preset = os.environ.get("ORVALE_BUILD", "dev")


def lines_of(*command):
    return subprocess.run(command, cwd=ROOT, capture_output=True, text=True).stdout.splitlines()


def compiles(file):
    options = re.findall(r"(?:-I|-isystem |-D)\S+", commands.get(str(ROOT / file), usual))
    run = subprocess.run([os.environ.get("CXX", "c++"), "-std=c++20", *shlex.split(" ".join(options)), "-fsyntax-only", "-w", file],
                         cwd=ROOT, capture_output=True, text=True)
    return None if run.returncode == 0 else "\n".join(
        [f"{file} needs an include of its own:", *[line for line in run.stderr.splitlines() if "error:" in line][:4]])


if sys.argv[1:] == ["--all"]:
    files = [path.relative_to(ROOT).as_posix() for path in ROOT.glob("src/**/*.cpp")]
elif sys.argv[1:]:
    files = sys.argv[1:]
else:
    files = lines_of("git", "diff", "--name-only", "--diff-filter=d", "--merge-base", "main", "--", "src/*.cpp")
    files += lines_of("git", "ls-files", "--others", "--exclude-standard", "--", "src/*.cpp")
if files:
    commands = {entry["file"]: entry["command"] for entry in json.loads((ROOT / "build" / preset / "compile_commands.json").read_text())}
    usual = next(command for command in commands.values() if "/game.dir/" in command)  # most are built in batches
    with ThreadPoolExecutor(int(os.environ.get("JOBS") or lines_of("nproc")[0])) as pool:
        sys.exit("\n".join(filter(None, pool.map(compiles, sorted(files)))) or None)
