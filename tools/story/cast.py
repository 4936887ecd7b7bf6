"""The characters, pictures and sounds that the story can use."""
import sys

from baking import PROJECT, written

# modules in these folders import each other without the folder's name
sys.path += [str(PROJECT / "tools/figures"), str(PROJECT / "tools/pictures")]
import animals
import moves
import props
import quests

PEOPLE = "Ansel", "Wanda", "Rilla", "Fenn", "Bram"
MOVES = {**dict.fromkeys(PEOPLE, moves.MOVES), "Dog": animals.DOG.moves, "bird": animals.BIRD.moves}
SOUNDS = written.read_json(PROJECT / "assets/Streaming/Sounds/sounds.json")["events"]
PROPS = props.PROPS
ICONS = [path.removeprefix("UIIcons/Quests/") for path in quests.SINGLES]
MOODS = [mood[1:] for mood in moves.MOODS]


def fault(why):
    raise ValueError(why)


def one_of(known, word):
    return word if word in known else fault(f"unknown word {word}{'. Possible words: ' + ', '.join(known) if len(known) < 60 else ''}")
