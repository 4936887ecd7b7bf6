"""What a board must hold to be playable. Tests draw boards that do not, on purpose, and leave these checks out."""
from collections import defaultdict

from levels import targets
from levels.board import step
from levels.cells import Fault
from levels.letters import COLOURS, DIRECTIONS

WAYS = {name: way for way, name in DIRECTIONS.items()}
NEVER_LEAVE = {"Launcher", "Launcher2", "Jupiter"}

# As much as the pictures can show.
MOST_HIT_POINTS = {"LockedNone": 5, "Nut": 3, "DogRock": 3, "Gift": 3, "MusicBox": 3, "MusicBoxEmpty": 3, "SurpriseBox": 3,
                   "Jupiter": 3, "Launcher": 3, "PropBlocker": 2, "Cracker": 4, "ColorRocket": 4,
                   "SubSnowMan": 2, "SubBoulder": 5, "Ice": 3, "Jelly": 4, "Chain": 3, "FoodBag": 2, "Brick": 3}
SHAPES = {"SubBoulder": [(2, 2)], "SubSnowMan": [(2, 2)], "SubPCornBox": [(2, 2)], "popsicle": [(1, 2), (2, 4), (3, 6)]}

# Targets of which more come while the level is played, and the piece or layer that brings them.
FROM_SETS = {**{kind: kind for kind in ("Nut", "DogRock", "PropBlocker", "DiscolorBall", "Paint", "DropCollect", "MusicBox",
                                        "WaterDrop")}, "DropOut": "DropCollect"}
FROM_LAUNCHERS = {"WaterDrop": "Launcher", "WaterDrop2": "Launcher2"}
MADE_BY_MATCHES = {"ItemHV", "ItemArea", "ItemAll", "ItemCross", "ItemAnyItem"}


def check(board):
    check_filling(board)
    check_hit_points(board)
    check_shapes(board)
    for number, wanted in zip(board.region_numbers(), board.targets):
        for target in wanted:
            if why := lack(board, board.cells_of(number), target):
                raise Fault(f"the board cannot give the target {target.name}: {why}", target.line)


def walled(board, place, way):
    """Whether a wall stands on that side of the cell."""
    owner = place if sum(way) < 0 else step(place, way)
    return bool(board.cells[owner].layers.get("Brick", 0) & {(0, 1): 1, (1, 0): 2}.get(tuple(map(abs, way)), 0))


def feeders(board, place):
    yield from (step(place, WAYS[name]) for name, _ in board.pulls(place) if not walled(board, place, WAYS[name]))
    if (group := board.cells[place].fields.get("TeleportOutGroup")) is not None:
        yield from (other for other, cell in board.cells.items() if cell.fields.get("TeleportInGroup") == group)


def check_filling(board):
    filled = {place for place, cell in board.cells.items() if cell.generator}
    dry = [place for place, cell in board.playable().items() if cell.kind not in NEVER_LEAVE]
    while reached := {place for place in dry if filled.intersection(feeders(board, place))}:
        filled |= reached
        dry = [place for place in dry if place not in reached]
    if dry:
        raise Fault(f"nothing can fill cell {dry[-1][0]} of this row", board.cells[dry[-1]].line)


def check_hit_points(board):
    for cell in board.playable().values():
        for kind, hit_points in {cell.kind: cell.piece["HitPoint"], **cell.layers}.items():
            if hit_points > (most := MOST_HIT_POINTS.get(kind, 1)):
                raise Fault(f"a {kind} has at most {most} hit points", cell.line)


def check_shapes(board):
    groups = defaultdict(list)
    for place, cell in board.playable().items():
        if cell.kind in SHAPES:
            groups[cell.kind, cell.group].append(place)
        if "Hidden" in cell.layers:
            groups["popsicle", cell.fields["BlockGroupID"]].append(place)
            if "Ice" not in cell.layers:
                raise Fault("a popsicle lies under ice", cell.line)
    for (kind, _), places in groups.items():
        short, long = sorted(max(axis) - min(axis) + 1 for axis in zip(*places))
        if (short, long) not in SHAPES[kind] or len(places) != short * long:
            sizes = " or ".join(f"{a}x{b}" for a, b in SHAPES[kind])
            raise Fault(f"a {kind} fills a rectangle of {sizes}", board.cells[places[-1]].line)


def lack(board, cells, target):
    """Why a region with these cells cannot give it, if so."""
    name, everywhere = target.name, board.playable().values()
    given = board.fields["InitSet"]["List"] + board.drops()
    kinds = {drop["Prop"]["Type"] for drop in given} | {layer["Type"] for drop in given for layer in drop.get("ExtraConfigs", [])}
    if name in COLOURS.values():
        return None if any(drop["Prop"]["Value"] == name for drop in given) else "no piece of that colour falls"
    if name == "DropCollect" and not any(cell.fields.get("CanDropCollect") for cell in cells):
        return "it has no exit"
    if name == "ClearGrass" and not any("Grass" in cell.layers for cell in cells):
        return "there is no grass to start from"
    if name in MADE_BY_MATCHES or FROM_SETS.get(name) in kinds:
        return None
    if name in FROM_LAUNCHERS and any(cell.kind == FROM_LAUNCHERS[name] for cell in cells):
        return None
    # What is to be brought down comes from the regions before, too.
    there = targets.standing(name, everywhere if name in ("DropCollect", "DropOut") else cells, board)
    return f"there are only {there}" if there < (target.count or 0) else None
