"""The game's tables as lists of dictionaries, for the tools that write them."""
import csv
from pathlib import Path

CONFIG = Path(__file__).parent.parent / "assets/Config"


def read(name):
    """The rows of a table's file, and of those in its folder."""
    file = CONFIG / name
    files = [file] * file.exists() + sorted(file.with_suffix("").glob("*.txt"))
    return [row for each in files for row in csv.DictReader(each.open(), delimiter="\t", quoting=csv.QUOTE_NONE)]


def read_header(name):
    return (CONFIG / name).read_text().splitlines()[0].split("\t")


def write(name, rows):
    lines = [list(rows[0])] + [row.values() for row in rows]
    (CONFIG / name).write_text("".join("\t".join(map(str, line)) + "\n" for line in lines))
