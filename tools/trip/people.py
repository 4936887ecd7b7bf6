"""Draws the family for the map, with the same models as everywhere else."""
import io
import sys

from PIL import Image

from baking import PROJECT

sys.path.append(str(PROJECT / "tools/figures"))  # modules in this folder import each other without the folder's name
import cast
import moves
import portraits
import solids

from trip.draw import Sprite

solids.fineness = 2.5  # as for the portraits


def person(make, wide, middle=0.82, **pose):
    """Draws a character in a square picture of `wide` pixels. `middle`: height of the model that is in the middle of
    the picture. The origin is the lower end of the visible part."""
    picture = portraits.render(portraits.scene(make(), moves.HUMAN.pose(pose), middle, 1.8), wide)
    small = Image.open(io.BytesIO(picture)).convert("RGBA")
    left, top, right, bottom = small.getchannel("A").point(lambda alpha: alpha > 8 and 255).getbbox()
    return Sprite(small.crop((left, top, right, bottom)), (wide / 2 - left, 0))


def head(make, wide, **pose):
    """Draws a head with shoulders, for the car. Its door hides the lower edge."""
    one = person(make, wide, 1.2, **pose)
    shoulders = min(one.picture.height, round(wide * 0.56))
    return Sprite(one.picture.crop((0, 0, one.picture.width, shoulders)), one.joint)


def fenn():
    return person(cast.fenn, 108, **moves.MOODS["_happy"])


def wanda(mood="", wide=150):
    return head(cast.wanda, wide, **moves.MOODS[mood])


def ansel(mood="", wide=150):
    return head(cast.ansel, wide, **moves.MOODS[mood])
