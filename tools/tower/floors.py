"""Makes the floors as skeletons: a shell that all floors share, and the contents of each room."""
import math

import rooms
from house.models.small import *  # noqa: F403
from picture import BACK, DEEP, HIGH, WIDE, Atlas, on_floor, sampled, traced, write_json
from PIL import Image, ImageChops, ImageDraw, ImageFilter, ImageOps

FOLDER = "Prefabs/PocketBuilding/LayerAssets/pocket_building_{}_SkeletonData.skeleton"
LOOP = 6  # seconds; length of the animation loop of a floor
BUILDING = 1.2
SWAP = 0.42  # seconds after a repair begins: the dust hides the floor, and its picture is replaced
SIDE = 3.6  # metres from the middle to the columns
BRICKS = bricks("#d99a68", "#f0d7ae")
PLANKS = dapple("#dba468", "#c98f52", 0.1, (5, 0.6, 0.6), 0.1)


def slab(look, edge):
    return [box((0, -0.16, 0), (7.6, 0.16, DEEP), look), box((0, -0.165, -BACK - 0.01), (7.6, 0.17, 0.05), edge)]


def column(x, look, ends):
    return [box((x, 0, 0.16 - BACK), (0.3, 3.4, 0.3), look), [box((x, y, 0.15 - BACK), (0.38, 0.27, 0.38), ends) for y in (0, 2.75)]]


def finished():
    """Returns the parts of the shell in front of a room."""
    return [slab(printed(cloths.planks(7.6, DEEP, "#d8a068", "#8f5f38"), 7.6, DEEP, True), TURQUOISE),
            [disc((x, -0.08, -BACK - 0.05), 0.05, 0.04, paint("#fff0a0"), 0.01, (90, 0, 0)) for x in spread(17, 7.1)],
            [column(x, paint("#f6deb4"), TURQUOISE) for x in (-SIDE, SIDE)]]


def bricked():
    walls = [box((x, 0, BACK), (1.86, high, 0.16), BRICKS) for x, high in ((-2.75, 2.3), (-0.9, 1.7), (0.95, 1.15), (2.75, 2.0))]
    ladder = [[rod((x, 0, 0.2), (x + 0.5, 2.7, 1.15), 0.04, OAK) for x in (-2.9, -2.45)],
              [rod((0.5 * t - 2.9, 2.7 * t, 0.95 * t + 0.2), (0.5 * t - 2.45, 2.7 * t, 0.95 * t + 0.2), 0.03, OAK) for t in (0.12, 0.27, 0.42, 0.57, 0.72, 0.87)]]
    pile = [box((2.5 + x, y, 0.3), (0.34, 0.13, 0.2), BRICKS, 0.02) for y in (0, 0.14, 0.28) for x in spread(4 - round(y * 7), 1.2 - y)]
    trough = [box((0.9, 0, 0.4), (0.8, 0.22, 0.5), WOOD), ball((0.9, 0.2, 0.4), (0.66, 0.2, 0.38), paint("#d8cfc4")), rod((1.1, 0.2, 0.3), (1.45, 0.95, 0.2), 0.025, OAK)]
    return [slab(PLANKS, BRICKS), walls, ladder, pile, trough, column(-SIDE, BRICKS, CLAY), column(SIDE, BRICKS, CLAY)]


def scaffold():
    posts = [[rod((x, 0, z), (x, 3.4, z), 0.065, OAK) for x in (-SIDE, SIDE)] for z in (0.1 - BACK, BACK - 0.1)]
    braces = [rod((x, 0.1, BACK - 0.1), (x + way * 1.5, 3.2, BACK - 0.1), 0.045, OAK) for x, way in ((-SIDE, 1), (SIDE, -1))]
    fence = [box((x, 0, BACK), (0.5, 1.25 + 0.12 * math.sin(i * 2.4), 0.05), PLANKS, 0.012, (0, 0, math.sin(i * 5) * 1.6)) for i, x in enumerate(spread(13, 6.9))]
    rails = [box((0, y, BACK - 0.06), (7.2, 0.12, 0.05), OAK) for y in (0.3, 0.92)]
    heap = [box((1.9 + i % 2 * 0.1, i * 0.06, 0.35 + i % 3 * 0.06), (2.1, 0.055, 0.24), PLANKS, 0.01, (0, i * 3 - 6, 0)) for i in range(5)]
    horse = [[rod((-2.4 + x, 0, 0.3 + z), (-2.4 + x * 0.9, 0.75, 0.3), 0.035, OAK) for x in (-0.5, 0.5) for z in (-0.2, 0.2)],
             box((-2.4, 0.72, 0.3), (1.3, 0.07, 0.12), OAK)]
    return [slab(PLANKS, OAK), posts, braces, fence, rails, heap, horse, box((0, 3.14, BACK - 0.1), (7.4, 0.08, 0.1), OAK)]


def bucket():
    """Returns a bucket that hangs from the next floor."""
    return [rod((1.9, 3.4, -0.5), (1.9, 1.75, -0.5), 0.018, SAND), lathe((1.9, 1.35, -0.5), [(0.13, 0), (0.19, 0.32), (0.16, 0.31), (0, 0.26)], IRON),
            ring((1.9, 1.67, -0.5), 0.19, 0.014, STEEL)]


def furnished(room, state=4):
    """Returns everything that a picture of this room shows, and its lamp."""
    return [finished(), room.solids(state)], room.lamp


def puff(size, light, dark, soft):
    """Draws a small cloud of dust or steam. Its parts are lit from above."""
    cloud = Image.new("RGBA", (size, size), dark)
    edge = Image.new("L", cloud.size)
    for x, y, radius in ((0.3, 0.52, 0.17), (0.7, 0.54, 0.17), (0.5, 0.36, 0.2), (0.38, 0.66, 0.17), (0.62, 0.67, 0.16), (0.5, 0.54, 0.2)):
        left, top, wide = round((x - radius) * size), round((y - radius) * size), round(2 * radius * size)
        lump = Image.radial_gradient("L").crop((24, 34, 246, 256)).resize((wide, wide)).point(lambda value: max(0, 255 - round(value * 1.35)))
        disc_ = Image.new("L", (wide, wide))
        ImageDraw.Draw(disc_).ellipse((0, 0, wide - 1, wide - 1), 255)
        shaded = ImageOps.colorize(lump, dark, light)
        cloud.paste(shaded, (left, top), disc_.filter(ImageFilter.GaussianBlur(wide / 40)))
        edge.paste(255, (left, top), disc_)
    cloud.putalpha(edge.filter(ImageFilter.GaussianBlur(soft)))
    return cloud


def sketch(room):
    """Draws the plan of a room: a pencil drawing on paper."""
    wide, high = 156, 86
    lines = ImageOps.invert(room.convert("L").resize((wide, high), Image.LANCZOS).filter(ImageFilter.FIND_EDGES)).point(lambda value: max(60,
                                                                                                                                          min(255, (value - 150) * 3)))
    lines = lines.crop((4, 4, wide - 4, high - 4))
    paper = Image.new("RGBA", (wide + 20, high + 34), (0, 0, 0, 0))
    draw = ImageDraw.Draw(paper)
    draw.rounded_rectangle((3, 11, wide + 16, high + 30), 3, (42, 20, 64, 70))
    draw.rounded_rectangle((1, 8, wide + 14, high + 26), 3, "#fff6dc")
    paper.paste(ImageOps.colorize(lines, "#4a5a96", "#fff6dc"), (8 + 4, 16 + 4))
    draw.ellipse((wide // 2 + 2, 4, wide // 2 + 14, 16), "#7d1230")
    draw.ellipse((wide // 2 + 3, 4, wide // 2 + 12, 13), "#f2474f")
    return paper


def _dust():
    """Returns the bones, slots and keys of the dust that hides the builders."""
    places = [(x * 118 + (row % 2) * 59 - 30 + 23 * math.sin(x * 5 + row), 52 + row * 104 + 17 * math.sin(x * 3 + row * 2)) for row in range(4) for x in range(-4, 5)]
    bones = [{"name": f"dust{i}", "at": [round(x), round(y)]} for i, (x, y) in enumerate(places)]
    slots = [{"name": f"dust{i}", "bone": f"dust{i}"} for i in range(len(places))]
    moves, shown = {}, {}
    for i, (x, y) in enumerate(places):
        start = 0.05 + i * 7 % 5 * 0.03
        moves[f"dust{i}"] = {"scale": [[start, 0.2, 0.2], [SWAP, 1.2 + i % 4 * 0.08, 1.2 + i % 4 * 0.08], [BUILDING, 1.6, 1.6]],
                             "move": [[SWAP, 0, 0], [BUILDING, round(x * 0.16), 30 + i % 3 * 12]],
                             "turn": [[0, i * 67 % 50 - 25], [BUILDING, i * 67 % 50 + 15 - i % 3 * 40]]}
        shown[f"dust{i}"] = {"picture": [[0, None], [start, "Dust"], [BUILDING - 0.01, None]],
                             "colour": [[start, 1, 1, 1, 0], [SWAP - 0.06, 1, 1, 1, 1], [SWAP + 0.12, 1, 1, 1, 1], [BUILDING - 0.02, 1, 1, 1, 0]]}
    return bones, slots, moves, shown


BOUNCE = {"scale": [[SWAP, 1, 0.9], [SWAP + 0.16, 1, 1.035], [SWAP + 0.32, 1, 0.985], [SWAP + 0.46, 1, 1]]}
SWAY = {"turn": [[0, -2.5], [1.1, 3], [2.2, -1], [3.4, 4], [4.6, -2], [LOOP, -2.5]]}


def _write(out, name, atlas, bones, slots, pictures, animations):
    atlas.write(out)
    write_json(out / FOLDER.format(name), {"atlas": atlas.path, "bones": bones, "slots": slots, "pictures": pictures, "animations": animations})


def write_shell(out):
    atlas = Atlas("Texture/Tower/Shell")
    for name, solids in (("Scaffold", scaffold()), ("Bricks", bricked()), ("Finished", finished())):
        atlas.add(name, traced(solids))
    atlas.add("Bucket", traced(bucket()))
    joint = on_floor(1.9, 3.4, -0.5)
    pictures = {name: atlas.joined(name, WIDE / 2, 0) for name in ("Scaffold", "Bricks", "Finished")}
    pictures["Bucket"] = atlas.joined("Bucket", WIDE / 2 + joint[0], joint[1])
    looks = {1: "Scaffold", 2: "Bricks", 3: "Finished", 4: "Finished"}
    swing = {"turn": [[0, -4], [1.5, 4], [3, -4], [4.5, 4], [LOOP, -4]]}

    def shown(state):
        return {"house": {"picture": [[0, looks[state]]]}, "bucket": {"picture": [[0, "Bucket" if state == 2 else None]]}}
    animations = {f"idle{state}": {"length": LOOP, "loop": True, "slots": shown(state), "bones": {"bucket": swing}} for state in looks}
    for state in (1, 2, 3):
        change = {slot: {"picture": [*shown(state)[slot]["picture"], [SWAP, shown(state + 1)[slot]["picture"][0][1]]]} for slot in ("house", "bucket")}
        animations[f"conv{state}_{state + 1}"] = {"length": BUILDING, "slots": change, "bones": {"house": BOUNCE} if state < 3 else {}}
    _write(out, "common", atlas, [{"name": "house"}, {"name": "bucket", "parent": "house", "at": [round(part, 1) for part in joint]}],
           [{"name": "house", "bone": "house"}, {"name": "bucket", "bone": "bucket"}], pictures, animations)


def _front():
    """Returns a mask of what the shell covers in front of a room. The floor is part of the room."""
    whole, columns = (traced(solids).getchannel("A") for solids in (finished(), [column(x, paint("#f6deb4"), TURQUOISE) for x in (-SIDE, SIDE)]))
    edge = Image.new("L", whole.size)
    ImageDraw.Draw(edge).rectangle((0, HIGH - round(on_floor(0, 0, 0.02 - BACK)[1]), WIDE, HIGH), 255)
    return ImageChops.lighter(columns, ImageChops.multiply(whole, edge)).point(lambda alpha: 255 if alpha > 252 else 0)


def write_floor(out, name, room):
    front = _front()
    atlas = Atlas(f"Texture/Tower/{name.title()}")
    views = {}
    for state in (3, 4):
        views[state] = traced(*furnished(room, state))
        picture = views[state].copy()
        picture.putalpha(ImageChops.subtract(picture.getchannel("A"), front))
        atlas.add(f"Room{state}", picture)
    atlas.add("Sketch", sketch(views[4]))
    atlas.add("Dust", puff(220, "#fff4dc", "#dfc094", 4))
    pictures = {name: atlas.joined(name, WIDE / 2, 0) for name in ("Room3", "Room4")}
    pictures |= {"Sketch": {"sprite": "Sketch", "joint": [86, 108]}, "Dust": {"sprite": "Dust"}}
    bones, slots = [{"name": "room"}], [{"name": "room", "bone": "room"}]
    moves, shown = {}, {}
    for mover in room.movers:
        if mover.solids:
            atlas.add(mover.name, traced(mover.solids, room.lamp))
            pictures[mover.name] = atlas.joined(mover.name, WIDE / 2 + on_floor(*mover.joint)[0], on_floor(*mover.joint)[1])
        elif mover.picture not in atlas.pictures:
            atlas.add(mover.picture, mover.drawn())
            pictures[mover.picture] = {"sprite": mover.picture}
        bones.append({"name": mover.name, "parent": "room", "at": [round(part, 1) for part in on_floor(*mover.joint)]})
        slots.append({"name": mover.name, "bone": mover.name})
        moves[mover.name], colour = sampled(mover.motion, LOOP, mover.keys)
        shown[mover.name] = {"picture": [[0, mover.picture or mover.name]], **colour}
    dust_bones, dust_slots, dust_moves, dust_shown = _dust()
    bones += [{"name": "sketch", "at": [round(part) for part in on_floor(0.35, 2.45, BACK)]}, *dust_bones]
    slots += [{"name": "sketch", "bone": "sketch"}, *dust_slots]
    plan = {"sketch": {"picture": [[0, "Sketch"]]}}

    def carried_in(names, later):
        """Moving parts wait in the first pose of their loop. Those in `later` appear only when the dust hides everything."""
        still = {name: {kind: keys[:1] for kind, keys in moves[name].items()} for name in names}
        return still, {name: {"picture": [[0, None], [SWAP, shown[name]["picture"][0][1]]] if name in later else shown[name]["picture"]} for name in names}
    early, early_shown = carried_in(room.early, room.early)
    solid = [mover.name for mover in room.movers if mover.solids]
    whole, whole_shown = carried_in(solid, set(solid) - set(room.early))
    animations = {
                  "idle1": {"length": LOOP, "loop": True, "slots": plan, "bones": {"sketch": SWAY}},
                  "idle2": {"length": LOOP, "loop": True, "slots": plan, "bones": {"sketch": SWAY}},
                  "idle3": {"length": LOOP, "loop": True, "slots": {"room": {"picture": [[0, "Room3"]]}} | {name: shown[name] for name in room.early},
                            "bones": {name: moves[name] for name in room.early}},
                  "idle4": {"length": LOOP, "loop": True, "slots": {"room": {"picture": [[0, "Room4"]]}, **shown}, "bones": moves},
                  "conv1_2": {"length": BUILDING, "slots": {**plan, **dust_shown}, "bones": dust_moves},
                  "conv2_3": {"length": BUILDING, "slots": {"sketch": {"picture": [[0, "Sketch"], [SWAP, None]]}, "room": {"picture": [[0, None], [SWAP, "Room3"]]},
                                                            **early_shown, **dust_shown}, "bones": {"room": BOUNCE, **early, **dust_moves}},
                  "conv3_4": {"length": BUILDING, "slots": {"room": {"picture": [[0, "Room3"], [SWAP, "Room4"]]}, **whole_shown, **dust_shown},
                              "bones": {"room": BOUNCE, **whole, **dust_moves}},
                  }
    _write(out, name, atlas, bones, slots, pictures, animations)


def works(out):
    """Returns the jobs that can run in parallel."""
    yield write_shell, out
    for name, room in rooms.ROOMS.items():
        yield write_floor, out, name, room
