"""What quests change in the home. Each verb of the story creates rows of the sheet of operations."""
import dataclasses

from house import layout

DEPTHS = "light", "middle", "dark"
STATES = "always", "new", "trash"


@dataclasses.dataclass
class Change:
    method: str
    texts: list = ()
    ints: list = ()
    floats: list = ()
    bools: list = ()
    thing: layout.Thing = None
    icon: str = ""  # icon in the list of quests

    @property
    def screenplay(self):
        """The screenplay that this change starts, or an empty text."""
        return self.texts[-1] if self.method.endswith(("AutoPlot", "InteractScreenplay")) else ""

    @property
    def is_choice(self):
        """True if the player chooses the style during the quest's screenplay."""
        return self.method == "SetFacilityNew" and self.thing.looks == "styles"


def with_region(name, region):
    return name if ":" in name else f"{region}:{name}"


def thing_of(name, region, *looks):
    thing = layout.thing(with_region(name, region))
    if not thing or looks and thing.looks not in looks:
        raise ValueError(f"unknown object {name}{', or its LOOKS is not ' + ' or '.join(looks) if looks else ''}")
    return thing


def _points(names, region):
    spots = [layout.spot(with_region(name, region)) for name in names]
    if not names or not all(spots):
        raise ValueError(f"expected spots, not '{' '.join(names)}'")
    return [number for spot in spots for number in spot.position[:2]]


def repair(region, *names):
    return [Change("SetFacilityNew", [thing.full_id], thing=thing, icon=f"Texture/RepairIcon/{thing.name}_{thing.styles[1]}")
            for thing in (thing_of(name, region, "styles", "mend") for name in names)]


def clear(region, *names):
    return _shown(False, [thing_of(name, region, "junk") for name in names])


def bring(region, *names):
    """Shows facilities that were hidden. Those of live events appear in their unrepaired style."""
    things = [thing_of(name, region) for name in names]
    if not all(thing.looks == "gift" or "event" in thing.words for thing in things):
        raise ValueError("only gifts and objects of live events can be brought")
    return _shown(True, things)


def _shown(is_shown, things):
    return [Change("SetFacilityVisible", [thing.full_id], bools=[is_shown], thing=thing) for thing in things]


def light(region, *names):
    things = [thing_of(name, region) for name in names]
    if not all("light" in thing.words for thing in things):
        raise ValueError("only objects with a lamp can shine")
    return [Change("NightLampSwitch", [thing.full_id], bools=[True], thing=thing) for thing in things]


def darken(region, *names):
    """Puts facilities back into their state before the repair, with the lamps off."""
    things = [thing_of(name, region, "styles", "mend") for name in names]
    return [change for thing in things for change in (
        Change("NightLampSwitch", [thing.full_id], bools=[False], thing=thing),
        Change("SetFacilityTrash", [thing.full_id], thing=thing))]


VERBS = {
    "repair": repair,
    "clear": clear,
    "bring": bring,
    "light": light,
    "darken": darken,
    "night": lambda region, depth: [Change("NightOpenSetting", ints=[DEPTHS.index(depth)], floats=[1])],
    "morning": lambda region: [Change("NightCloseSetting")],
    "resident": lambda region, person, *spots: [Change("SetPersonResident", [person], floats=_points(spots, region))],
    "leaves": lambda region, person, spot: [Change("RemovePersonResident", [person], floats=_points([spot], region))],
    "born": lambda region, person, spot: [Change("SetPersonBornPos", [person], floats=_points([spot], region))],
    "plot": lambda region, screenplay, weight="100": [Change("AddAutoPlot", with_region(screenplay, region).split(":"), ints=[int(weight), 0, 0])],
    "unplot": lambda region, screenplay: [Change("RemoveAutoPlot", [screenplay])],
    "tap": lambda region, name, screenplay, state="always": [
        Change("AddFacilityInteractScreenplay", [thing_of(name, region).full_id, screenplay], ints=[STATES.index(state)])],
    "untap": lambda region, name, screenplay: [Change("RemoveFacilityInteractScreenplay", [thing_of(name, region).full_id, screenplay])],
}


def read(line, region):
    if line.word not in VERBS:
        line.fail(f"unknown word {line.word}. Possible words: {', '.join(VERBS)}")
    with line.reading():
        return VERBS[line.word](region, *line.rest.split())
