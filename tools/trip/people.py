"""The family at the size of the map, from the same figures as everywhere else."""
import io
import sys

from PIL import Image

from baking import PROJECT

sys.path.append(str(PROJECT / "tools/figures"))  # its modules name each other without their folder
import cast
import moves
import portraits
import solids

from trip.draw import Sprite

solids.fineness = 2.5  # as the portraits have it


def person(make, wide, middle=0.82, **pose):
    """So many pixels wide, and as high, around a height of the figure; it stands, or ends, at the picture's foot."""
    picture = portraits.render(portraits.scene(make(), moves.HUMAN.pose(pose), middle, 1.8), wide)
    small = Image.open(io.BytesIO(picture)).convert("RGBA")
    left, top, right, bottom = small.getchannel("A").point(lambda alpha: alpha > 8 and 255).getbbox()
    return Sprite(small.crop((left, top, right, bottom)), (wide / 2 - left, 0))


def head(make, wide, **pose):
    """With the shoulders, which a door hides."""
    one = person(make, wide, 1.2, **pose)
    shoulders = min(one.picture.height, round(wide * 0.56))
    return Sprite(one.picture.crop((0, 0, one.picture.width, shoulders)), one.joint)


def fenn():
    return person(cast.fenn, 108, **moves.MOODS["_happy"])


def wanda(mood="", wide=150):
    return head(cast.wanda, wide, **moves.MOODS[mood])


def ansel(mood="", wide=150):
    return head(cast.ansel, wide, **moves.MOODS[mood])
