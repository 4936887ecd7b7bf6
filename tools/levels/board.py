"""A drawn board, and what is derived from the drawing: its frame, generators, directions of falling and groups."""
import itertools

from levels import targets
from levels.cells import Cell, Fault, layer_records, piece_of
from levels.letters import ARROWS, COLOURS, DIRECTIONS, GROUPED_BY_TOUCH, LETTERS, NEED_A_SET

USUAL_PULLS = [("Up", "High"), ("UpLeft", "Low"), ("UpRight", "Low")]


def step(place, way, times=1):
    return place[0] + way[0] * times, place[1] + way[1] * times


class Board:
    def __init__(self):
        self.cells = {}  # key: (x, y); y points up
        self.targets = []  # one list for each region
        self.sets = []
        self.named_sets = []  # (number of the set, line of the file) for each place where a set is used
        self.generator_set = None
        self.lines = {}  # key: setting of this board, with its number if it has one; value: its line in the file
        self.fields = {"InitSet": {"List": [{"Prop": piece_of(colour)[0], "ForceWeight": 100} for colour in COLOURS]}}

    def playable(self):
        return {place: cell for place, cell in self.cells.items() if not cell.hole}

    def sets_within(self, numbers):
        """Returns these sets, and the sets that they refer to, with their entries. Set -1 has the board's colours."""
        sets = {-1: [{"ProbilityData": colour, "Type": "Node"} for colour in self.fields["InitSet"]["List"]],
                **{drops["Id"]: drops["DropList"] for drops in self.sets}}
        numbers = list(numbers)
        for number in numbers:
            numbers += {entry["GroupID"] for entry in sets[number] if entry["Type"] == "Group"}.difference(numbers)
        return {number: sets[number] for number in numbers}

    def drops(self, numbers):
        """Returns the pieces that these sets can create."""
        return [entry.get("ProbilityData") or entry["DropCollectConfig"]
                for entries in self.sets_within(numbers).values() for entry in entries if entry["Type"] != "Group"]

    def falling(self):
        """Returns the pieces that generators and Jupiters can create."""
        return self.drops({cell.fields.get("DropSetId", -1) for cell in self.cells.values() if cell.generator or cell.kind == "Jupiter"})

    def finish_record(self):
        if not self.playable():
            raise Fault("a board needs a grid of pieces")
        self.add_generators()
        self.add_frame()
        self.group_by_touch()
        self.check_sets()
        self.check_teleports()
        width, height = (max(axis) + 1 for axis in zip(*self.cells))
        cells = [self.cell_record((x, y)) for y in range(height) for x in range(width)]
        return {"Width": width, "Height": height, "SubLevelDatas": self.regions(), "DropSet": {"Drops": self.sets},
                **self.fields, "PuzzleBlocks": cells}

    def sources(self, place):
        """Returns the sides from which pieces fall straight into this cell."""
        near = {way: self.cells.get(step(place, way), Cell()) for way in ARROWS.values()}
        return [way for way, cell in near.items() if (cell.generator or not cell.hole) and step((0, 0), way, -1) in (cell.flow, *cell.forks)]

    def add_generators(self):
        """Adds a generator before each line of cells that begins at the board's edge. Does nothing if generators are drawn."""
        if any(cell.generator for cell in self.cells.values()):
            return
        playable = self.playable()
        for place, cell in playable.items():
            behind = (step(place, cell.flow, -far) for far in range(1, len(self.cells) + 1))
            if self.sources(place) or "TeleportOutGroup" in cell.fields or any(other in playable for other in behind):
                continue
            generator = self.cells.setdefault(step(place, cell.flow, -1), Cell())
            generator.generator, generator.flow = True, cell.flow
            if self.generator_set is not None:
                generator.fields["DropSetId"] = self.generator_set

    def add_frame(self):
        """Adds one ring of holes around the playable cells, and moves the lower left corner to (0, 0)."""
        ring = [step(place, way) for place in self.playable() for way in DIRECTIONS]
        xs, ys = zip(*ring, *(place for place, cell in self.cells.items() if cell.generator))
        self.cells = {(x - min(xs), y - min(ys)): self.cells.get((x, y), Cell())
                      for y in range(min(ys), max(ys) + 1) for x in range(min(xs), max(xs) + 1)}

    def group_by_touch(self):
        numbers = itertools.count(max(cell.group or 0 for cell in self.cells.values()) + 1)
        for start, first in self.cells.items():
            if first.kind not in GROUPED_BY_TOUCH or first.group is not None:
                continue
            group, open_places = next(numbers), [start]
            while open_places:
                place = open_places.pop()
                cell = self.cells[place]
                if cell.kind == first.kind and cell.group is None:
                    cell.group = group
                    open_places += [step(place, way) for way in ARROWS.values()]

    def check_sets(self):
        known = {drops["Id"]: drops for drops in self.sets}
        boxes = {box["ConfigId"]: box["DropSetIds"] for box in self.fields.get("RandomSurpriseBoxCount", [])}
        for number, line in self.named_sets:
            if number != -1 and number not in known:
                raise Fault(f"there is no set {number}", line)
        for cell in self.cells.values():
            if cell.kind in NEED_A_SET and "DropSetId" not in cell.fields and cell.group not in boxes:
                raise Fault(f"'{LETTERS[cell.kind]}' needs a set", cell.line)
            if cell.kind == "ColorRocket":
                cell.piece["HitPoint"] = len(known[cell.fields["DropSetId"]]["DropList"])

    def check_teleports(self):
        entries, exits = (sorted(cell.fields[end] for cell in self.cells.values() if end in cell.fields)
                          for end in ("TeleportInGroup", "TeleportOutGroup"))
        if entries != exits or len(set(entries)) < len(entries):
            raise Fault("each teleport needs one entry and one exit")

    def pulls(self, place):
        """Returns the directions from which the cell takes pieces. Pieces only slide in from the side between lines that fall
        in the same direction."""
        cell = self.cells[place]
        if cell.hole:
            return [] if any(each.name == "DropOut" for region in self.targets for each in region) else USUAL_PULLS
        back = step((0, 0), cell.flow, -1)
        pulls = [(DIRECTIONS[way], "High") for way in self.sources(place)]
        ahead = self.cells[step(place, back)]
        if not pulls and ahead.hole and not ahead.generator:
            pulls = [(DIRECTIONS[back], "High")]
        across = (abs(back[1]), abs(back[0]))
        for way in () if cell.straight_only else (step(back, across, -1), step(back, across)):
            if self.cells[step(place, way)].flow == cell.flow:
                pulls.append((DIRECTIONS[way], "Low"))
        return pulls

    def cell_record(self, place):
        """Returns the cell's record. Contains only what differs from a new record."""
        cell = self.cells[place]
        record = dict(cell.fields)
        if cell.hole:
            record["InvalidBlock"] = True
        if cell.generator:
            record["Generating"] = True
        if cell.piece and cell.piece != piece_of(".")[0]:
            record["InitProp"] = cell.piece
        if cell.layers:
            record["BlockStatus"] = layer_records(cell.layers)
        if cell.group is not None:
            record["NodeGroupID" if cell.kind == "MusicBoxEmpty" else "PreSetGroupID"] = cell.group
        if (pulls := self.pulls(place)) != USUAL_PULLS:
            record["dropPrioritys"] = [{"_dir": way, "_priority": strength} for way, strength in pulls]
        return record

    def region_numbers(self):
        return sorted({cell.region for cell in self.cells.values()} - {None}) or [None]

    def bounds(self, region):
        xs, ys = zip(*(place for place, cell in self.cells.items() if cell.region == region))
        return min(xs), min(ys), max(xs), max(ys)

    def places_of(self, region):
        left, bottom, right, top = self.bounds(region)
        return {(x, y) for x, y in self.playable() if left <= x <= right and bottom <= y <= top}

    def cells_of(self, region):
        return [self.cells[place] for place in sorted(self.places_of(region))]

    def regions(self):
        numbers = self.region_numbers()
        if len(numbers) != len(self.targets):
            raise Fault(f"{len(numbers)} regions need {len(numbers)} lines of targets, not {len(self.targets)}")
        return [self.region(number, wanted) for number, wanted in zip(numbers, self.targets)]

    def region(self, number, wanted):
        left, bottom, right, top = self.bounds(number)
        return {"Rect": [left, bottom, right - left + 1, top - bottom + 1],
                "Targets": [{"Type": each.name, "Count": targets.target_count(each, self.cells_of(number), self)} for each in wanted]}
