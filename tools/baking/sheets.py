"""Reads the sheets that people write, for tools whose products must agree with them."""
import csv
import functools
import io
import itertools
import pathlib
import re
import sys

from baking import PROJECT, written

SHEETS = PROJECT / "assets/Resources/Config"


def _shared(name):
    """With the content builder, which reads it as R"( )"."""
    return re.compile(pathlib.Path(__file__).with_name(name).read_text().strip()[3:-2])


TAKEN, FAILED = _shared("taken.inc"), _shared("failed.inc")


class Row(dict):
    """A sheet's cells by column."""
    place = ""

    def __missing__(self, column):
        sys.exit(f"{self.place}: its sheet has no column {column}")

    def number(self, column):
        """Of an item, or so many: never 0."""
        cell = self[column] or ""
        digits = re.sub("[ ,،٬]", "", cell)
        number = int(digits) if digits.isdigit() else 0
        if not number or digits != cell:
            sys.exit(f'{self.place}: {column}: "{cell}" should be a whole number above 0' + (f": write {number}" if number else ""))
        return number


def file_of(sheet):
    return SHEETS / f"{sheet}.csv"


def meant(cell):
    """What the game reads of a cell, as the content builder knows it: apostrophes keep spreadsheets from taking it for something
    else. They save "true" as "TRUE", and Persian ones 0.5 as "0٫5"."""
    cell = re.sub("^(-?[0-9]+)٫([0-9]+)$", r"\1.\2", cell.strip())
    bare = cell.lstrip("'")
    return cell.lower() if cell in ("TRUE", "FALSE") else bare if TAKEN.search(bare) else cell


def typed(cell):
    """How people write it, so that no spreadsheet makes something else of it."""
    return f"''{cell}" if TAKEN.search(cell) else cell


def parted(text):
    """Its rows of cells; a spreadsheet parts them as its country does."""
    name = re.search(r'^"?\w+"?([,;\t]|$)', text, re.M)
    return csv.reader(io.StringIO(text, newline=""), delimiter=name and name[1] or ",")


def _records(sheet):
    """Each with its place, but for the second, which explains the columns. The content builder reads them alike, and tells more."""
    file, found, line = file_of(sheet), [], 1
    reader = parted(written.text(file))
    for cells in reader:
        if any(cells) and (FAILED.search(cells[0]) or not cells[0].startswith("#")):
            found.append((f"{file}:{line}", [*map(meant, cells)]))
        line = reader.line_num + 1
    if len(found) < 2:
        sys.exit(f"{file}:1: the first line names the columns, and the second explains them. Take them from the last commit")
    place, names = found[0]
    if not all(re.fullmatch(r"[\w ]*", name) for name in names):
        sys.exit(f"{place}: the first line must name the columns. Was it deleted, or sorted with the others? Take the sheet from the last commit")
    while not names[-1]:  # all rows are as wide as the widest comment then
        names.pop()
    place, explanations = found.pop(1)
    if explanations[0] not in ("", "-", "text", "id", "number") and not set(explanations[0]) & set(" {"):
        sys.exit(f"{place}: the second line explains the columns. Put it back above this row, or take it from the last commit")
    whole = [cells for _, cells in found if len(cells) >= len(names)]
    filled = [all(column) for column in zip(*whole)]  # behind the last of these a spreadsheet may leave out cells
    for place, cells in found:
        if any(filled[len(cells):]):
            sys.exit(f"{place}: this row has {len(cells)} cells for {len(names)} columns")
    return [(place, cells[:len(names)]) for place, cells in found]


@functools.cache
def rows(sheet):
    (_, names), *records = _records(sheet)
    found = []
    for place, cells in records:
        found.append(Row(itertools.zip_longest(names, cells, fillvalue="")))
        found[-1].place = place
    return found


def columns(sheet):
    return _records(sheet)[0][1]
