"""Functions for building the board's templates."""
import json

from baking import write

CELL = [112, 112]
CORNER = [56, -56, *CELL]  # a tile covers the corner where four cells meet, here the lower right one of its cell
MATERIAL = "Puzzle/Board"
COLOURS = "Red", "Yellow", "Green", "Blue", "Purple", "Cyan"
MOST = 600  # objects of one kind that a pool keeps; more than any level shows


def image(sprite=None):
    return {"material": MATERIAL, "takesPointer": False, **({"sprite": f"Pictures/{sprite}"} if sprite else {})}


def view(kind, fields, *children):
    return {"id": "view", "layer": "UI", "rect": CELL, kind: {**fields, "UsedMaterials": [MATERIAL]}, "children": list(children)}


def piece(sprite, kind="GamePuzzleNodeNormal"):
    return view(kind, {"presentationObj": "#view/Body", "ImageForAni": "#view/Body/Picture", "ScalingNode": "#view/Body/Picture",
                       "ScalingSize": [0.8, 0.8, 1], "ScalingOffset": [0, 10, 0]},
                {"name": "Body", "rect": CELL, "children": [{"name": "Picture", "rect": CELL, "MorphImage": image(f"Board:{sprite}")}]})


def tile_sprites(name, shades=True, atlas="Board"):
    return [f"Pictures/{atlas}:{name}{index if shades else index & 15}" if index & 15 else None for index in range(32)]


def tile(kind, sprites, rect=CORNER):
    return view(kind, {"image": "#view/Tile", "PanSpriteList": sprites}, {"name": "Tile", "rect": rect, "Image": image()})


def figure(name, skeleton, **place):
    return {"name": name, "rect": CELL, "SkeletonImage": {"data": f"Puzzle/Skeletons/{skeleton}", **image()}, **place}


def names(prefix, lives):
    return [f"{prefix}{life}" for life in range(1, lives + 1)]


def bake(resources, pool, pictures, skeletons, pooled, ready):
    """Writes the templates. `pictures`: templates that are only used for their sprite. `pooled`: {name: (number of objects to
    create at once, template)}. `ready`: {name: number of objects} of what appears during play; they are created while the
    level opens."""
    def save(path, content):
        write(resources / path, json.dumps(content))

    for name, sprite in pictures.items():
        save(f"Puzzle/{name}.prefab", {"name": name, "layer": "UI", "rect": CELL, "Image": {"sprite": f"Pictures/{sprite}"}})
    for name, make in skeletons.items():
        save(f"Puzzle/Skeletons/{name}.skeleton", make())
    for name, (_, template) in pooled.items():
        save(f"Puzzle/{name}.prefab", {"name": name, **template})
    items = [{"prefabTransform": f"Puzzle/{name}", "instancesToPreload": count, "instancesWant": ready.get(name, 0),
              "itemHardLimit": MOST, "allowInstantiateMore": True} for name, (count, _) in pooled.items()]
    save(f"Pool/{pool}.prefab", {"name": pool, "PoolBossEx": {"tag": pool, "NeedPrepareCount": True, "poolItems": items}})
