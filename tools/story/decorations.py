"""Special styles that live events sell or give. The story must have repaired their facilities before the event opens: other
facilities are unrepaired again each time the home is loaded."""
import dataclasses
import functools

from baking import PROJECT, written
from story import changes, places, reader


@dataclasses.dataclass
class Decoration:
    id: str  # also the id of the scene that is played when the decoration appears
    region: str
    title: dict
    style: str
    things: list
    event: str = ""
    price: int = 0  # in the event's tokens
    scene: list = None  # steps of the scene that is played when the decoration appears


def _finished_by(event):
    """Returns the quests that are surely finished when this event opens for a player."""
    events = written.read_json(PROJECT / "tools/server/sample.json")["events"]
    if event not in events:
        raise ValueError(f"tools/server/sample.json has no event {event}")
    goals = events[event]["told"]["Prerequisite"].split("|")
    days = [(f"ch{number}d{day.index + 1}", day.quests) for number, chapter in enumerate(reader.chapters(), 1) for day in chapter.days]
    first = [at for at, (name, quests) in enumerate(days)
             if f"ChapDay-Ge,{name}" in goals or any(f"QuestFin-Eq,quest_{quest.id}" in goals for quest in quests)]
    if not first:
        raise ValueError(f"{event} does not open with a day or quest of the story: {' '.join(goals)}")
    done = [quest for _, quests in days for quest in quests if f"QuestFin-Eq,quest_{quest.id}" in goals]
    for quest in done:
        done += [other for other in quest.after if other not in done]
    return done + [quest for _, quests in days[:max(first, default=0)] for quest in quests]


def _read(line, region):
    line.allow("look", "sold", "given", "scene")
    name, title = line.split_title(1)
    look = line.one("look")
    with look.reading():
        style, first, *others = look.rest.split()
        made = Decoration(name, region, title, style, [changes.thing_of(name, region) for name in (first, *others)])
    for sold in line.all("sold"):
        made.event, price = sold.words(2)
        made.price = sold.number(price)
    for given in line.all("given"):
        made.event = given.rest
    for scene in line.all("scene"):
        made.scene = scene.below
    with line.reading():
        repaired = [change.thing for quest in _finished_by(made.event) for change in quest.at_finish] if made.event else made.things
    for thing in made.things:
        if thing.words.get("special") != style:
            line.fail(f"{thing.full_id} has no style {style}")
        if thing not in repaired:
            line.fail(f"{thing.full_id} is not repaired yet when {made.event} opens")
    return made


@functools.cache
def decorations():
    """Returns all decorations, cheapest first."""
    return sorted((_read(line, region) for region, line in reader.decorations()), key=lambda one: one.price)


def add_groups(sheets):
    for one in decorations():
        focus = [round(number, 2) for number in places.view(one.things, covered=places.STRIP)]
        sheets.add("Repair/RepairGroupInfo", one.id, [thing.name for thing in one.things], one.style, sheets.text(f"Decoration_{one.id}", one.title),
                   f"{one.things[0].name}_{one.style}", one.price, one.id if one.scene else "", focus, one.event)
