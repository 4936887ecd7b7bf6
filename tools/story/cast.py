"""What the figures and the sound project offer to a scene."""
import json
import sys

from baking import PROJECT

sys.path.append(str(PROJECT / "tools/figures"))  # its modules name each other without their folder
import animals
import moves
import props

PEOPLE = "Ansel", "Wanda", "Rilla", "Fenn", "Bram"
MOVES = {**dict.fromkeys(PEOPLE, moves.MOVES), "Dog": animals.DOG.moves, "bird": animals.BIRD.moves}
SOUNDS = json.loads((PROJECT / "assets/Streaming/Sounds/sounds.json").read_text())["events"]
PROPS = props.PROPS
MOODS = [mood[1:] for mood in moves.MOODS]


def one_of(known, word):
    if word not in known:
        raise ValueError(f"{word} is none of {', '.join(known) if len(known) < 60 else 'those that exist'}")
    return word
