"""Reads and writes the game's tables, as lists of dictionaries with the names of the columns."""
import csv
from pathlib import Path

CONFIG = Path(__file__).parent.parent / "assets/Config"


def read(name):
    """All rows of a table. Some tables are one file, others are a folder of files, and some are both."""
    file = CONFIG / name
    files = [file] * file.exists() + sorted(file.with_suffix("").glob("*.txt"))
    return [row for each in files for row in csv.DictReader(each.open(), delimiter="\t", quoting=csv.QUOTE_NONE)]


def read_header(name):
    """The names of the columns."""
    return (CONFIG / name).read_text().splitlines()[0].split("\t")


def write(name, rows):
    """Writes a table that is one file."""
    lines = [list(rows[0])] + [row.values() for row in rows]
    (CONFIG / name).write_text("".join("\t".join(map(str, line)) + "\n" for line in lines))
