"""The game's tables as lists of dictionaries, for the tools that write them."""
from pathlib import Path

CONFIG = Path(__file__).parent.parent / "assets/Config"


def read(name):
    header, *rows = [line.split("\t") for line in (CONFIG / name).read_text().splitlines()]
    return [dict(zip(header, row)) for row in rows]


def write(name, rows):
    lines = [list(rows[0])] + [row.values() for row in rows]
    (CONFIG / name).write_text("".join("\t".join(map(str, line)) + "\n" for line in lines))
