"""Reads the sheets that people write, for tools whose products must agree with them."""
import csv
import functools
import io
import itertools
import re
import sys

from baking import PROJECT, written

SHEETS = PROJECT / "assets/Resources/Config"


class Row(dict):
    """A sheet's cells by column."""
    place = ""

    def __missing__(self, column):
        sys.exit(f"{self.place}: its sheet has no column {column}")

    def number(self, column):
        return int(self[column]) if (self[column] or "").isdigit() else sys.exit(f"{self.place}: {column} is no number: {self[column]}")


def _meant(cell):
    """Apostrophes keep spreadsheets from taking a cell for a number, a day or a formula. They save "true" as "TRUE", and
    Persian ones 0.5 as "0٫5"."""
    cell = re.sub("^(-?[0-9]+)٫([0-9]+)$", r"\1.\2", cell.strip())
    return cell.lower() if cell in ("TRUE", "FALSE") else re.sub(r"^'+(?=[-+=@\d])", "", cell)


def _records(sheet):
    """Each with its place, but for the second, which explains the columns. The content builder reads them alike, and tells more."""
    file, found, line = SHEETS / f"{sheet}.csv", [], 1
    text = written.text(file)
    separators = re.findall(r'^"?\w+"?([,;\t])', text, re.M) or ","  # a spreadsheet takes what its country uses
    reader = csv.reader(io.StringIO(text, newline=""), delimiter=separators[0])
    for cells in reader:
        if any(cells) and not cells[0].startswith("#"):
            found.append((f"{file}:{line}", [*map(_meant, cells)]))
        line = reader.line_num + 1
    names = found[0][1]
    while not names[-1]:  # all rows are as wide as the widest comment then
        names.pop()
    place, explanations = found.pop(1)
    if explanations[0] not in ("", "-", "text", "id", "number") and not set(explanations[0]) & set(" {"):
        sys.exit(f"{place}: the second line explains the columns, and is lost as a row")
    for place, cells in found:
        if len(cells) < len(names):
            sys.exit(f"{place}: this row has {len(cells)} cells for {len(names)} columns")
    return [(place, cells[:len(names)]) for place, cells in found]


@functools.cache
def rows(sheet):
    (_, names), *records = _records(sheet)
    found = []
    for place, cells in records:
        found.append(Row(itertools.zip_longest(names, cells)))
        found[-1].place = place
    return found


def columns(sheet):
    return _records(sheet)[0][1]
