"""Converts the text of a level to its asset and its entry in the catalogue."""
import re
import sys
import textwrap

from baking import written
from levels import checks, targets
from levels.board import Board
from levels.cells import GRIDS, Cell, Fault, draw_layers, layer_records, piece_of
from levels.letters import COLOURS


def between(least, most, kind=int):
    """Returns a function that reads a number in this range. The limits catch numbers with a digit too many or too few."""
    def read(word):
        if not re.fullmatch(r"\d+(\.\d+)?", word) or not least <= kind(word) <= most:
            raise Fault(f"expected a number from {least} to {most}, not '{word}'")
        return kind(word)
    return read


share = between(0, 1, float)

# Settings with one value: name of the field, and function that reads the value.
OF_ASSET = {"moves": ("MoveStep", between(1, 999)), "title": ("AssetName", str), "water-drops": ("LaunchWaterDropCount", between(1, 9)),
            "collectibles": ("ComplementDropCollectCount", between(1, 9))}
OF_ENTRY = {"coin": ("Coin", between(10, 200)), "hard": ("HardLevel", between(0, 1)), "seed": ("Seed", int), "version": ("LevelVersion", int),
            "difficulty": ("Difficulty", between(1, 5)), "booster-tip": ("BoostTipsItemId", int), "alias": ("LevelAliasName", str),
            "boost-limit": ("BoostLimit", int), "background": ("bgPath", str)}
SAID_AGAIN = {"board", "targets"}  # settings that may occur once for each board or region
# settings that may be repeated with another number or kind, such as "set 1" and "set 2"
SAID_FOR_EACH = {"set", "sequence", "cherries", "music-boxes", "surprises", "help"}


def setting_key(word, rest):
    """Returns a key for what a setting defines, to find duplicates. Sets and sequences share their numbers."""
    return ("set" if word == "sequence" else word, re.match(r"\w*", rest)[0]) if word in SAID_FOR_EACH else (word,)


def items(text):
    """Splits a list: 'r 2, g' becomes ['r', '2'] and ['g']."""
    found = [item.split() for item in text.split(",")]
    if not all(found):
        raise Fault("there is nothing before or after a comma")
    return found


def drop_entry(first, *rest):
    if first in ("set", "colours"):
        return {"Type": "Group", "GroupID": int(*rest) if first == "set" else -1}
    shown = "shown" in rest
    weights = [float(word) for word in rest if word != "shown"]
    word, _, layers = first.partition("/")
    piece, number = piece_of(word)
    if piece["Type"] == "DropCollect":
        return {"Type": "DropCollect", "DropCollectConfig": {"Prop": piece, "ID": number or 0, "ShouldHighlight": shown}}
    if piece["Type"] == "Normal" and piece["Value"] == "None":
        raise Fault("a falling piece needs a colour. 'colours' means the colours of the board")
    carrier = Cell()
    draw_layers(carrier, layers or ".")
    return {"Type": "Node", "ProbilityData": {"Prop": piece, "ForceWeight": weights[0] if weights else 100,
                                              "ExtraConfigs": layer_records(carrier.layers), "ShouldHighlight": shown}}


class Reader:
    def __init__(self, name):
        self.asset = {}
        # After defeats, a level starts with additional special pieces, but only for players with fewer boosters than
        # BoostLimit. Players rarely own 40 boosters: a bought bundle and all gifts together contain fewer.
        self.entry = {"LevelName": name, "Coin": 50, "BoostLimit": 40}
        self.boards = [Board()]
        self.grids = []  # the kinds of the grids that the indented lines contain side by side, such as "pieces"
        self.line = 0
        self.lines = {}  # key: setting of the whole level, value: its line in the file
        self.row = 0
        self.size = None  # number of columns in the board's grids

    @property
    def board(self):
        return self.boards[-1]

    def read(self, line):
        self.line += 1
        if not line.strip():
            return
        if line[0].isspace():
            return self.draw(line.split())
        word, _, rest = line.partition(" ")
        self.grids = []
        if word in GRIDS:
            self.grids, self.row = line.split(), 0
            for kind in self.grids:
                if kind not in GRIDS:
                    raise Fault(f"unknown grid '{kind}'")
                self.say_once(self.board.lines, kind)
        elif word in OF_ASSET or word in OF_ENTRY:
            self.say_once(self.lines, word)
            record, (name, kind) = (self.asset, OF_ASSET[word]) if word in OF_ASSET else (self.entry, OF_ENTRY[word])
            record[name] = kind(rest.strip())
        elif setting := getattr(self, "on_" + word.replace("-", "_"), None):
            if word not in SAID_AGAIN:
                self.say_once(self.board.lines, *setting_key(word, rest))
            setting(rest)
        else:
            raise Fault(f"unknown setting '{word}'")

    def say_once(self, lines, *what):
        if what in lines:
            raise Fault(f"'{' '.join(what)}' is already set in line {lines[what]}")
        lines[what] = self.line

    def draw(self, words):
        if not self.grids:
            raise Fault("this row needs a line with the names of its grids above it")
        self.size = self.size or len(words) // len(self.grids)
        if len(words) != self.size * len(self.grids):
            raise Fault(f"this row has {len(words)} cells, not {self.size * len(self.grids)}")
        for at, word in enumerate(words):
            grid, x = divmod(at, self.size)
            cell = self.board.cells.setdefault((x, -self.row), Cell(line=self.line))
            GRIDS[self.grids[grid]](cell, word)
            if ":" in word:
                self.add_set_references(cell.fields["DropSetId"])
        self.row += 1

    def add_set_references(self, *numbers):
        self.board.named_sets += [(number, self.line) for number in numbers]

    def on_board(self, _):
        """Starts the next board. It has the same colours."""
        if self.board.cells:
            self.boards.append(Board())
            self.board.fields.update(InitSet=self.boards[-2].fields["InitSet"], Offset=[16 * (len(self.boards) - 1), 0])
            self.size = None

    def on_offset(self, text):
        self.board.fields["Offset"] = [float(word) for word in text.split()]

    def on_colours(self, text):
        weights = dict(word.partition(":")[::2] for word in text.split())
        if len(weights) < len(text.split()):
            raise Fault("a colour is named twice")
        for letter in weights.keys() - COLOURS.keys():
            raise Fault(f"unknown colour '{letter}'")
        self.board.fields["InitSet"] = {"List": [{"Prop": piece_of(letter)[0], "ForceWeight": float(weights[letter] or 100)}
                                                 for letter in COLOURS if letter in weights]}

    def on_targets(self, text):
        wanted = [targets.Target(name, between(1, 9999)(" ".join(count)) if count else None, self.line) for name, *count in items(text)]
        names = [each.name for each in wanted]
        for name in names:
            if name not in targets.PICTURES:
                raise Fault(f"unknown target {name}. Possible targets: {', '.join(filter(targets.PICTURES.get, targets.PICTURES))}")
            if names.count(name) > 1:
                raise Fault(f"the target {name} is named twice")
        self.board.targets.append(wanted)

    def on_set(self, text, kind="Probability"):
        number, _, entries = text.partition(":")
        drops = [drop_entry(*entry) for entry in items(entries)]
        self.board.sets.append({"Id": int(number), "DropType": kind, "DropList": drops})
        self.add_set_references(*(entry["GroupID"] for entry in drops if "GroupID" in entry))

    def on_sequence(self, text):
        self.on_set(text, "Sequence")

    def on_generators(self, text):
        self.board.generator_set = int(text)
        self.add_set_references(int(text))

    def on_at_once(self, text, kind="limits"):
        limits = [{"Prop": piece_of(word)[0], "limit": between(1, 40)(limit)} for word, limit in items(text)]
        self.board.fields.setdefault("DropLimit", {})[kind] = limits

    def on_in_all(self, text):
        self.on_at_once(text, "totalLimits")

    def on_cherries(self, text, name="RandomCherryCount"):
        group, _, count = text.partition(":")
        self.board.fields.setdefault(name, []).append([int(group), int(count)])

    def on_music_boxes(self, text):
        self.on_cherries(text, "RandomMusicCount")

    def on_surprises(self, text):
        group, _, sets = text.partition(":")
        numbers = [int(word) for word in sets.split()]
        self.board.fields.setdefault("RandomSurpriseBoxCount", []).append({"ConfigId": int(group), "DropSetIds": numbers})
        self.add_set_references(*numbers)

    def on_popsicles(self, text):
        self.board.fields["RandomPopsicleSizeList"] = [[int(side) for side in size.split("x")] for size in text.split()]

    def on_help(self, text):
        head, _, rest = text.partition(":")
        kind, *when = head.split()
        if kind == "common":
            self.entry["UseCommonControl"] = True
            return
        kinds = {
            "colours": ("DropControl", "DropControlList", share),
            "items": ("ItemControl", "ItemControlList",
                      lambda word, weight: {"ItemType": piece_of(word)[0]["Type"], "Weight": share(weight)}),
        }
        if kind not in kinds:
            raise Fault(f"unknown kind of help: {kind}")
        name, entries, read = kinds[kind]
        after, every = map(between(0, 9), when)
        self.board.fields[name] = {"Controler": {"On": True, "FailedTime": after, "CDTime": every},
                                   entries: [read(*item) for item in items(rest)]}

    def finish(self):
        if "MoveStep" not in self.asset:
            raise Fault("a level needs a line 'moves'")
        boards = [board.finish_record() for board in self.boards]
        drops = [drop for board in self.boards for drop in board.drops(each["Id"] for each in board.sets)]
        self.asset.update(
            IsNormalDropLevel=not any("EffectState" in cell for board in boards for cell in board["PuzzleBlocks"]),
            ExtraNodeType=sorted({drop["Prop"]["Type"] for drop in drops} - {"Normal"}),
            ExtraPopableType=sorted({layer["Type"] for drop in drops for layer in drop.get("ExtraConfigs", [])}),
            Boards=boards)
        names = [each.name for board in self.boards for region in board.targets for each in region]
        self.entry["TargetType"] = list(dict.fromkeys(names))
        return self.asset, self.entry


def read_level(path, checked=True):
    """Returns the level's asset and its entry in the catalogue. An error ends the program with the file and line."""
    reader = Reader(path.stem)
    try:
        for line in textwrap.dedent(written.text(path).expandtabs()).splitlines():
            reader.read(line.partition("//")[0])
        level = reader.finish()
        if checked:
            checks.check_level(reader.boards, level[0]["MoveStep"], reader.lines["moves",])
        return level
    except Fault as fault:
        sys.exit(f"{path}:{fault.line or reader.line}: {fault}")
    except (ValueError, TypeError, KeyError) as fault:
        sys.exit(f"{path}:{reader.line}: this line cannot be read ({fault})")
