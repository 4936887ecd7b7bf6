"""Makes what the player passes on the way up: the lane below, the crown on top, and everything that hangs, stands and flies in
between."""
import io

import animals
import floors
import portraits
import rooms
from baking import write
from house.models import garden
from house.models.small import *  # noqa: F403
from picture import BACK, BOTTOM, DEEP, METRE, Atlas, png, traced, write_json
from PIL import Image, ImageDraw, ImageOps
from solids import ball as round_one
from solids import rotation

FOLDER = "Prefabs/PocketBuilding/PerspectiveElements"
CROWN = 1000, 324  # pixels; everything above the last floor
VIEW = 900, 500
# The lane in front of the tower. LANE: size of its picture in pixels. LANE_METRE: pixels per metre; less than for the
# tower, because the game enlarges the picture. LANE_DEEP: metres of the picture that are below the tower.
LANE, LANE_METRE, LANE_DEEP = (2000, 760), 100, 3.7
# Size of each element on the screen in pixels, and how it moves.
SVG = {"Moon": (420, 420), "Stars": (700, 500), "Mountains": (1400, 420), "Skyline": (1400, 520), "Poplars": (300, 600), "Cloud": (460, 190), "Cloudlet": (460, 190),
       "Washing": (770, 230),
       "KiteRed": (220, 400), "KiteBlue": (220, 400), "Branch": (520, 340), "Lamps": (770, 330)}


def crown():
    """Makes the top of the tower: slits that catch the wind, a dome, and the things that the bird has stolen."""
    stucco, shade = paint("#f6deb4"), paint("#7a5a78")
    shaft = [box((0, 0, 0.3), (3.4, 1.14, 1.3), stucco), [slab((x, 0.4, -0.34), arch(0.36, 0.66), 0.05, shade) for x in spread(7, 2.7)],
             box((0, 1.06, 0.3), (3.7, 0.14, 1.6), TURQUOISE), [slab((x, 1.18, -0.45), arch(0.26, 0.2), 0.07, stucco) for x in spread(13, 3.4)]]
    dome = [lathe((0, 1.18, 0.35), [(0.62, 0), (0.7, 0.16), (0.6, 0.42), (0.26, 0.62), (0.08, 0.74), (0, 0.8)], GLAZE), ring((0, 1.22, 0.35), 0.64, 0.035, BRASS),
            ball((0, 1.99, 0.35), 0.1, BRASS)]
    wall = [[box((x, 0, 0.1 - BACK), (0.52, 0.22, 0.18), stucco), slab((x, 0.2, 0.02 - BACK), arch(0.44, 0.2), 0.16, stucco)] for x in spread(13, 7.0)]
    nest = [ring((0, 0.12, 0), 0.42, 0.13, WICKER), disc((0, 0, 0), 0.42, 0.14, WICKER),
            [tube([(x, 0.1, z), (x * 1.35, 0.2, z * 1.3)], 0.014, WOOD) for x, z in circle(15, 0.42)]]
    loot = [put(slipper((0, 0, 0), 30), (-0.12, 0.2, 0), (24, 0, 20)), rod((0.2, 0.15, 0), (0.38, 0.72, -0.05), 0.022, STEEL),
            ball((0.4, 0.78, -0.05), (0.13, 0.18, 0.04), STEEL), [dial((x, 0.28, z), 0.075, 0.03, BRASS) for x, z in ((0.1, -0.22), (0.22, -0.2))],
            box((-0.28, 0.2, 0.1), (0.34, 0.24, 0.02), CREAM, 0.006, (0, 0, 24)), dial((-0.3, 0.32, 0.08), 0.035, 0.012, RUBY), ripe((0.02, 0.22, 0.12), 0.2)]
    pots = [[pot((x, 0, 0.0), 0.2, 0.3, CLAY), foliage((x, 0.48, 0.0), (0.26, 0.2, 0.24), 40, 0.16),
             [ball((x + a * 0.24, 0.52 + b * 0.2, c * 0.22), 0.12, PINK) for a, b, c in garden.dome(9, 0, 0)]] for x in (-3.1, -2.35)]
    return [box((0, -0.16, 0), (7.6, 0.16, DEEP), tiles(0.6, True)), box((0, -0.165, -BACK - 0.01), (7.6, 0.17, 0.05), TURQUOISE), shaft, dome, wall,
            put([nest, loot], (2.65, 0.5, -0.45), 0, 1.45), disc((2.65, 0, -0.45), 0.42, 0.52, stucco), pots]


def lane():
    """Makes the lane on which the tower stands. Everything in front of the tower's wall is below it in the picture."""
    ground = box((0, -0.3, -16), (24, 0.14, 44), printed(cloths.cobbles(4, 4), 6, 11, True), 0)
    walls = [put(garden.town_wall("1", 5.4, 0.5), (x, -0.16, 2.2)) for x in (-7.0, 7.0)]
    trees = [put(garden.pomegranate("1", 3, 3), (side * 5.3, -0.16, 0.7), 40 * side, 0.78) for side in (-1, 1)]
    things = [put(garden.jars("1", 1, 1), (-7.3, -0.16, 0.2)), put(garden.barrow("1", 1, 1), (7.2, -0.16, -0.3), 20),
              put(garden.rose_bush("1", 1, 1), (-9.0, -0.16, 0.8)), put(garden.bush("1", 1, 1), (9.1, -0.16, 0.7)),
              put(garden.lantern("1", 0.8, 0.8), (-4.4, -0.16, -1.4)), put(garden.lantern("1", 0.8, 0.8), (4.4, -0.16, -1.4)),
              put(garden.postbox("1", 0.6, 0.6), (6.2, -0.16, -1.5)), put(garden.poppies("1", 1, 1), (-6.1, -0.16, -1.2))]
    near = [put(garden.bush("1", 1, 1, colour), (x, -0.16, -13.5), 0, 1.5) for x, colour in ((-9.2, PINK), (-6.6, None), (7.0, None), (9.4, RUBY))]
    return [ground, walls, trees, things, near, box((0, -0.3, 0), (7.9, 0.14, DEEP + 0.3), STONE)]


def thief(wings):
    """Makes the bird with Wanda's slipper in its beak."""
    body = animals.bird()
    hanging = body.rig.places["Jaw"] + (0, -0.15, 0.08)
    body.add("Jaw", round_one(hanging, (0.045, 0.11, 0.035), "cream light"), round_one(hanging + (0, -0.03, 0.022), (0.052, 0.06, 0.036), "blue deep"),
             round_one(hanging + (0, -0.02, 0.062), 0.02, "yellow"))
    pose = animals.BIRD.pose(dict(wings=wings, hips=(20, 0, 0), head=(-14, 0, 0), tail=(wings / 14, 0, 0), glad=1))
    picture = Image.open(io.BytesIO(portraits.render(portraits.scene(body, pose, 0.19, 0.72), 260))).convert("RGBA")
    return ImageOps.mirror(picture)


def _template(out, name, sprite, size, fade=0.8):
    """Makes an element's template. Its height is counted from the parent's upper edge, like the tower's scroll position."""
    write_json(out / f"{FOLDER}/{name}.prefab",
               {"id": "thing", "name": name, "layer": "UI", "rect": ["top", 0, 0, *size], "CanvasGroup": {"alpha": 0}, "Animator": {"controller": f"{FOLDER}/Motion"},
                "ScenePerspectiveElementBase": {"AlphaCanvasGroup": "#thing", "Animator": "#thing", "AlphaInDuration": fade, "AlphaOutDuration": fade},
                "children": [{"name": "Picture", "rect": "fill", "Image": {"sprite": sprite, "takesPointer": False}}]})


def _motions(out):
    """Makes the clips of all elements. The sheet refers to them by name."""
    def track(value, *keys):
        return {"path": "Picture", "value": value, "keys": [list(key) for key in keys]}
    clips = {
             "Still": (1, []),
             "Sway": (5, [track("rotation.z", (0, -1.6), (2.5, 1.6), (5, -1.6))]),
             "Drift": (16, [track("Rectangle.anchoredPosition", (0, -30, 0), (8, 30, 6), (16, -30, 0))]),
             "Soar": (7, [track("rotation.z", (0, -7), (2, 6), (4, -3), (5.5, 9), (7, -7)),
                          track("Rectangle.anchoredPosition", (0, 0, 0), (1.8, 26, 20), (3.6, -8, -14), (5.4, -26, 16), (7, 0, 0))]),
             "Twinkle": (4, [track("Image.colour", (0, 1, 1, 1, 1), (1.3, 1, 1, 1, 0.7), (2.2, 1, 1, 1, 1), (3.1, 1, 1, 1, 0.8), (4, 1, 1, 1, 1))]),
             "Fly": (6, [track("sprite", *((round(beat * 0.2, 2), f"Texture/Tower/Thief:{'Up' if beat % 2 else 'Down'}") for beat in range(30))),
                         track("Rectangle.anchoredPosition", (0, 0, 0), (1.5, 60, 34), (3, 10, 8), (4.5, -60, 40), (6, 0, 0)),
                         track("rotation.z", (0, 4), (1.5, -5), (3, 3), (4.5, -4), (6, 4))])}
    for name, (length, tracks) in clips.items():
        write_json(out / f"{FOLDER}/{name}.clip", {"length": length, "loop": True, "tracks": tracks})
    write_json(out / f"{FOLDER}/Motion.controller", {"states": [{"name": name, "clip": f"{FOLDER}/{name}"} for name in clips]})


def _rendered(out, name, picture, shown=1.0):
    atlas = Atlas(f"Texture/Tower/{name}")
    atlas.add(name, picture, True)
    atlas.write(out)
    _template(out, name, f"Texture/Tower/{name}:{name}", [round(side * shown) for side in picture.size], 0.3)


def write_crown(out):
    _rendered(out, "Crown", traced(crown(), size=CROWN))


def write_lane(out):
    _rendered(out, "Lane", traced(lane(), size=LANE, low=BOTTOM - LANE_DEEP, metre=LANE_METRE), METRE / LANE_METRE)


def write_thief(out):
    atlas = Atlas("Texture/Tower/Thief")
    for name, wings in (("Up", 118), ("Down", 62)):
        atlas.add(name, thief(wings), True)
    atlas.write(out)
    _template(out, "Thief", "Texture/Tower/Thief:Up", (260, 260))


def write_drawn(out):
    _motions(out)
    for name, size in SVG.items():
        _template(out, name, f"Texture/Tower/Around:{name}", size)


def _sky(size):
    picture = Image.new("RGBA", size)
    for y in range(size[1]):
        share = y / size[1]
        picture.paste(tuple(round(a + (b - a) * share) for a, b in zip((116, 206, 222), (255, 226, 178))) + (255,), (0, y, size[0], y + 1))
    return picture


def write_view(out):
    """Makes the picture for the start panel: two floors with people, and one that is still empty."""
    wide, high = VIEW
    view, scale = _sky(VIEW), 0.34
    def small(picture, factor):
        return picture.resize([round(side * factor) for side in picture.size], Image.LANCZOS)

    ground = small(traced(lane(), size=LANE, low=BOTTOM - LANE_DEEP, metre=LANE_METRE), scale * METRE / LANE_METRE)
    base = high - 58
    puff = floors.puff(240, "#ffffff", "#f6dfe8", 3)
    for x, y, size in ((40, 70, 0.45), (96, 40, 0.7), (196, 78, 0.42), (660, 130, 0.34), (706, 104, 0.56), (790, 134, 0.36)):
        view.alpha_composite(small(puff, size), (x, y))
    ground = ground.crop(((ground.width - wide) // 2, 0, (ground.width + wide) // 2, ground.height))
    view.alpha_composite(ground, (0, base - round((1 - LANE_DEEP * LANE_METRE / LANE[1]) * ground.height)))
    for number, solids in enumerate((floors.furnished(rooms.ROOMS["tea"]), floors.furnished(rooms.ROOMS["letters"]), floors.scaffold())):
        floor = small(traced(*solids) if isinstance(solids, tuple) else traced(solids), scale)
        view.alpha_composite(floor, ((wide - floor.width) // 2, base - (number + 1) * floor.height))
    mask = Image.new("L", (wide * 4, high * 4))
    ImageDraw.Draw(mask).rounded_rectangle((0, 0, wide * 4 - 1, high * 4 - 1), 150, 255)
    view.putalpha(mask.resize(VIEW, Image.LANCZOS))
    write(out / "Texture/Tower/View.png", png(view))


def works(out):
    return [(work, out) for work in (write_crown, write_lane, write_thief, write_drawn, write_view)]
