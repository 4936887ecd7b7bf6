"""Functions for the tower's pictures: one camera in front of an open doll's house, and atlases for skeletons."""
import io
import json
import math
import os
import re

from baking import tracing, write
from baking.packing import packed
from house import cloths
from house.solids import put
from PIL import Image

WIDE, HIGH = 1000, 440  # pixels of one floor
METRE = 1000 / 7.6
DEEP = 2.6  # metres from the front to the back of a floor
BACK = DEEP / 2
COS, SIN = (f(math.radians(9)) for f in (math.cos, math.sin))  # the camera looks down by 9 degrees
BOTTOM = -0.16 * COS - BACK * SIN  # lower front edge of the floor; floors are stacked without a gap
DRAFT = float(os.environ.get("TOWER_DRAFT", 1))  # scale for quick drafts, for example 0.3
GAP = 3


def on_floor(x, y, z):
    """Returns a position in pixels from the middle of a floor's lower edge."""
    return x * METRE, (y * COS + z * SIN - BOTTOM) * METRE


def _trace(scene, size):
    options = [f"+W{round(size[0] * DRAFT)}", f"+H{round(size[1] * DRAFT)}", "+UA", "-D", "+WT1", *tracing.SMOOTH]

    woven = {f"{cloth}.png": cloths.WOVEN[cloth] for cloth in set(re.findall(r'"(\w+)\.png"', scene))}
    return Image.open(io.BytesIO(tracing.traced(scene, options, woven))).convert("RGBA").resize(size, Image.LANCZOS)


def traced(solids, lamp=None, size=(WIDE, HIGH), low=BOTTOM, metre=METRE):
    """Renders the solids from the front. `low`: height of the lower edge on the screen. `lamp`: position of a warm light."""
    wide, high = (side / metre for side in size)
    middle = (low + high / 2) / COS
    warm = lamp and f"light_source {{ <{lamp[0]}, {lamp[1]}, -0.3> rgb <0.55, 0.4, 0.18> fade_distance 1.5 fade_power 2 }}"
    return _trace(f"""#version 3.7;
#include "shapes.inc"
global_settings {{ assumed_gamma 1
  radiosity {{ count 50 error_bound 0.7 recursion_limit 1 pretrace_start 0.08 pretrace_end 0.02 nearest_count 2 minimum_reuse 0.008 }} }}
background {{ rgbt <0.5, 0.45, 0.45, 1> }}
camera {{ orthographic location <0, {middle + 40 * SIN:.4f}, {-40 * COS:.4f}> right {wide:.4f} * x up {high:.4f} * y look_at <0, {middle:.4f}, 0> }}
light_source {{ <-500, 900, -1100> rgb <0.8, 0.72, 0.58> area_light 300 * x, 300 * y, 4, 4 adaptive 0 circular orient jitter }}
light_source {{ <700, 500, -1400> rgb <0.4, 0.38, 0.36> shadowless }}
{warm or ""}
sphere {{ 0, 9000 hollow no_image no_shadow pigment {{ rgb <0.66, 0.65, 0.73> }} finish {{ emission 1 diffuse 0 }} }}
{put(solids).text}""", size)


def png(picture):
    file = io.BytesIO()
    picture.save(file, "PNG", compress_level=4)
    return file.getvalue()


class Atlas:
    """Pictures in one file. Each is cropped to its visible part."""

    def __init__(self, path):
        self.path, self.pictures, self.corners = path, {}, {}

    def add(self, name, picture, is_whole=False):
        """Adds a picture. Remembers where its lower left corner was, so that a skeleton can put it back there."""
        left, top, right, bottom = (0, 0, *picture.size) if is_whole else picture.getchannel("A").point(lambda alpha: alpha > 3 and 255).getbbox()
        self.pictures[name], self.corners[name] = picture.crop((left, top, right, bottom)), (left, picture.height - bottom)

    def joined(self, name, x, y):
        """Returns the picture for a bone at this point of the uncropped picture."""
        left, low = self.corners[name]
        return {"sprite": name, "joint": [round(x - left, 1), round(y - low, 1)]}

    def write(self, out):
        places, area = packed({name: picture.size for name, picture in self.pictures.items()}, GAP)
        sheet = Image.new("RGBA", area)
        sprites = []
        for name, (x, y) in places.items():
            picture = self.pictures[name]
            sheet.paste(picture, (x, y))
            sprites.append(json.dumps({"name": name, "rect": [x, sheet.height - y - picture.height, *picture.size]}))
        write(out / f"{self.path}.png", png(sheet))
        write(out / f"{self.path}.json", '{ "sprites": [\n  ' + ",\n  ".join(sprites) + " ] }\n")


def sampled(motion, length, count=16, start=0.0, end=None):
    """Returns the keys of a motion. `motion` gets a share of the time, and returns how the bone is moved, rotated and scaled,
    and its opacity."""
    bone, alpha = {}, []
    for i in range(count + 1):
        time = round(start + ((end or length) - start) * i / count, 3)
        for kind, value in motion(i / count).items():
            parts = [round(float(part), 3) for part in (value if isinstance(value, tuple) else (value,))]
            if kind == "alpha":
                alpha.append([time, 1, 1, 1, *parts])
            else:
                bone.setdefault(kind, []).append([time, *parts])
    return bone, {"colour": alpha} if alpha else {}


def write_json(path, value):
    write(path, json.dumps(value, separators=(",", ":"), ensure_ascii=False))
