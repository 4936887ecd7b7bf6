"""Counts what a region has for a target, for levels that require all of it."""
from collections import namedtuple

from baking import sheets
from levels.cells import Fault

ROWS = {row["GameTargetType"]: row for row in sheets.rows("Puzzle/TargetToNodeTypeConfig")}
PICTURES = {name: row["PicName"] for name, row in ROWS.items()}
PIECES = {name: row["NodeType"] for name, row in ROWS.items()}  # piece that counts for each target

Target = namedtuple("Target", "name count line")  # `count` is None if the target is everything of this kind on the board


def pieces(kind):
    return lambda cells, board: sum(cell.kind == kind for cell in cells)


def hit_points(kind):
    return lambda cells, board: sum(cell.piece["HitPoint"] for cell in cells if cell.kind == kind)


def groups(kind, each=1):
    return lambda cells, board: each * len({cell.group for cell in cells if cell.kind == kind})


def layers(kind):
    return lambda cells, board: sum(cell.layers.get(kind, 0) for cell in cells)


def dealt(kind, setting, group_of):
    """Returns a function that counts drawn pieces and those that are distributed randomly."""
    def count(cells, board):
        here = {cell.group for cell in cells if group_of(cell)}
        return pieces(kind)(cells, board) + sum(many for group, many in board.fields.get(setting, []) if group in here)
    return count


def popsicles(cells, board):
    drawn = {cell.fields["BlockGroupID"] for cell in cells if "Hidden" in cell.layers}
    return len(drawn) + len(board.fields.get("RandomPopsicleSizeList", []))


# Functions that count what the board contains for a target. A target that isn't listed here counts the pieces with its
# own name.
COUNTS = {
    **{kind: layers(kind) for kind in ("SpreadingIce", "WaterDrop", "WaterDrop2")},
    "DropOut": pieces("DropCollect"),
    "Cake": pieces("LockedNone"),
    "Cherry": dealt("Cherry", "RandomCherryCount", lambda cell: "Jelly" in cell.layers),
    "MusicBox": dealt("MusicBox", "RandomMusicCount", lambda cell: cell.kind == "MusicBoxEmpty"),
    "ColorRocket": hit_points("ColorRocket"),
    "SnowMan": hit_points("SubSnowMan"),
    "Boulder": groups("SubBoulder"),
    "PopCorn": groups("SubPCornBox", each=6),
    "ClearIce": layers("Ice"),
    "Jelly": lambda cells, board: sum("Jelly" in cell.layers for cell in cells),
    "ClearGrass": lambda cells, board: sum("Grass" not in cell.layers for cell in cells),
    "FindHidden": popsicles,
}


def count_on_board(name, cells, board):
    return COUNTS.get(name, pieces(name))(cells, board)


def target_count(target, cells, board):
    count = target.count or count_on_board(target.name, cells, board)
    if not count:
        raise Fault(f"the target {target.name} needs a number, because the board has no such pieces to count", target.line)
    return count
