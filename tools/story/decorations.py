"""Special looks that live events sell or give. They lie only on what the story has repaired by then: each load turns all else back to trash."""
import dataclasses
import functools

from baking import PROJECT, written
from story import changes, places, reader


@dataclasses.dataclass
class Decoration:
    id: str  # and that of its scene
    region: str
    title: dict
    style: str
    things: list
    event: str = ""
    price: int = 0  # in the event's tokens
    scene: list = None  # what is said once it stands there


def _finished_by(event):
    """The quests that are behind whoever this event opens for."""
    events = written.facts(PROJECT / "tools/server/sample.json")["events"]
    if event not in events:
        raise ValueError(f"tools/server/sample.json has no event {event}")
    goals = events[event]["told"]["Prerequisite"].split("|")
    days = [(f"ch{number}d{day.index + 1}", day.quests) for number, chapter in enumerate(reader.chapters(), 1) for day in chapter.days]
    first = [at for at, (name, quests) in enumerate(days)
             if f"ChapDay-Ge,{name}" in goals or any(f"QuestFin-Eq,quest_{quest.id}" in goals for quest in quests)]
    if not first:
        raise ValueError(f"{event} opens by no day or quest of the story: {' '.join(goals)}")
    done = [quest for _, quests in days for quest in quests if f"QuestFin-Eq,quest_{quest.id}" in goals]
    for quest in done:
        done += [other for other in quest.after if other not in done]
    return done + [quest for _, quests in days[:max(first, default=0)] for quest in quests]


def _read(line, region):
    line.allow("look", "sold", "given", "scene")
    name, title = line.titled(1)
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
            line.fail(f"{thing.full_id} has no look {style}")
        if thing not in repaired:
            line.fail(f"{thing.full_id} is not repaired yet when {made.event} opens")
    return made


@functools.cache
def decorations():
    """The cheapest first."""
    return sorted((_read(line, region) for region, line in reader.decorations()), key=lambda one: one.price)


def add_groups(sheets):
    for one in decorations():
        focus = [round(number, 2) for number in places.view(one.things, [], places.STRIP)]
        sheets.add("Repair/RepairGroupInfo", one.id, [thing.name for thing in one.things], one.style, sheets.text(f"Decoration_{one.id}", one.title),
                   f"{one.things[0].name}_{one.style}", one.price, one.id if one.scene else "", focus, one.event)
