"""Reads the sheets that people write, for tools whose products must agree with them."""
import csv
import functools
import re
import sys

from baking import PROJECT

SHEETS = PROJECT / "assets/Resources/Config"


class Row(dict):
    """A sheet's cells by column."""
    place = ""

    def __missing__(self, column):
        sys.exit(f"{self.place}: its sheet has no column {column}")

    def number(self, column):
        return int(self[column]) if (self[column] or "").isdigit() else sys.exit(f"{self.place}: {column} is no number: {self[column]}")


def _lines(sheet):
    """Each with its place, but for the second, which explains the columns. Spreadsheets put a mark before the first."""
    file = SHEETS / f"{sheet}.csv"
    lines = [(f"{file}:{number}", line) for number, line in enumerate(file.read_text("utf-8-sig").splitlines(), 1) if line and not line.startswith("#")]
    if ";" in lines[0][1]:
        sys.exit(f"{lines[0][0]}: semicolons part the cells; save the sheet with commas")
    place, explanations = lines.pop(1)
    if not re.match(r'"|(text|id|number)\b|[^,]*[ {]', explanations):  # the content builder knows them alike
        sys.exit(f"{place}: the second line explains the columns, and is lost as a row")
    return lines


@functools.cache
def rows(sheet):
    places, lines = zip(*_lines(sheet))
    found = list(map(Row, csv.DictReader(lines)))
    for row, place in zip(found, places[1:]):
        row.place = place
    return found


def columns(sheet):
    return next(csv.reader([_lines(sheet)[0][1]]))
