"""One cell, and how the words of each grid change it."""
import re
from dataclasses import dataclass, field

from levels.letters import ARROWS, COLOURS, FLAGS, GENERATOR, HOLE, LAYERS, PIECES, USUAL_HIT_POINTS, WALLS, WIND


class Fault(Exception):
    """An error in a level. If `line` is None, the error is in the line that is being read."""

    def __init__(self, why, line=None):
        super().__init__(why)
        self.line = line


@dataclass
class Cell:
    line: int = None  # line of the level file in which the cell first occurs
    hole: bool = True
    generator: bool = False
    piece: dict = None
    layers: dict = field(default_factory=dict)  # key: kind, value: parameter
    group: int = None
    region: int = None
    flow: tuple = ARROWS["v"]
    forks: tuple = ()  # additional directions in which its piece may fall
    straight_only: bool = False
    fields: dict = field(default_factory=dict)  # other fields of the cell in the generated level

    @property
    def kind(self):
        return self.piece["Type"] if self.piece else None


def marks(word):
    """Splits a word: 'i2c' becomes ('i', 2) and ('c', None)."""
    if word in (".", HOLE):
        return []
    if not re.fullmatch(r"(\D\d*)+", word):
        raise Fault(f"'{word}' does not begin with a letter")
    found = re.findall(r"(\D)(\d*)", word)
    if len(dict(found)) < len(found):
        raise Fault(f"'{word}' contains something twice")
    return [(letter, int(number) if number else None) for letter, number in found]


def piece_of(word):
    """Reads a word such as 'r', 'N2' or 'Og'. Returns the piece, and its number or None."""
    if word in COLOURS:
        word = "." + word
    found = re.fullmatch(rf"(.)([{''.join(COLOURS)}]?)(\d*)", word)
    if not found or found[1] not in PIECES:
        raise Fault(f"unknown piece '{word}'")
    kind, number = PIECES[found[1]], int(found[3]) if found[3] else None
    hit_points = USUAL_HIT_POINTS.get(kind, 1) if number is None or kind in ("Preset", "DropCollect") else number
    return {"Type": kind, "Value": COLOURS.get(found[2], "None"), "HitPoint": hit_points}, number


def layer_records(layers):
    return [{"Type": kind, "Param": parameter} for kind, parameter in layers.items()]


def draw_piece(cell, word):
    word, _, drop_set = word.partition(":")
    if drop_set:
        cell.fields["DropSetId"] = int(drop_set)
    if word in (HOLE, GENERATOR):
        cell.generator = word == GENERATOR
        return
    cell.hole = False
    cell.piece, number = piece_of(word)
    if cell.kind == "Preset":
        cell.group = number


def draw_layers(cell, word):
    for letter, number in marks(word):
        if letter in WALLS:
            cell.layers["Brick"] = cell.layers.get("Brick", 0) | WALLS[letter]
        elif letter not in LAYERS:
            raise Fault(f"unknown layer '{letter}'")
        elif group := {"Hidden": "BlockGroupID", "JigsawBoard": "JigsawGroupId"}.get(LAYERS[letter]):
            cell.layers[LAYERS[letter]] = 1
            cell.fields[group] = number or 0
        else:
            cell.layers[LAYERS[letter]] = number or 1


def draw_ways(cell, word):
    arrows = [ARROWS[letter] for letter in word if letter in ARROWS]
    if arrows:
        cell.flow, *cell.forks = arrows
    for letter, number in marks(word):
        if letter in ARROWS:
            continue
        if letter == "!":
            cell.straight_only = True
        elif letter in "IO":
            cell.fields["TeleportInGroup" if letter == "I" else "TeleportOutGroup"] = number or 0
        elif letter in WIND:
            cell.fields.update(EffectState=WIND[letter], WindGroupId=number or 0)
        elif letter in FLAGS:
            cell.fields.update([FLAGS[letter]])
        else:
            raise Fault(f"unknown letter '{letter}' for a cell")


def draw_number(name):
    def draw(cell, word):
        if word not in (".", HOLE):
            setattr(cell, name, int(word))
    return draw


GRIDS = {"pieces": draw_piece, "layers": draw_layers, "ways": draw_ways, "groups": draw_number("group"),
         "regions": draw_number("region")}
