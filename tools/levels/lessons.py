"""Finds the cells that a level's lesson needs exactly as drawn. No booster may change them, because the lesson allows only
one move."""
import re
from collections import defaultdict

from baking import PROJECT, written

MOVES = re.compile(r"(?:Swap|Fire|Strike)\((.*)\)")


def cells_by_level():
    """Returns the indices of cells on the first board, by the level's number."""
    cells = defaultdict(set)
    for lesson in written.read_json(PROJECT / "assets/Resources/Configure/JsonEncrypt/Tutorial.json"):
        levels = [int(number) for condition in lesson["Conditions"] for number in re.findall(r"Level\((\d+)\)", condition)]
        moves = [found[1].split(",") for action in lesson["Actions"] if (found := MOVES.fullmatch(action))]
        for level in levels:
            cells[level] |= {int(word) for words in moves for word in words if word.strip().isdigit()}
    return cells
