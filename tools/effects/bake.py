"""bake.py FOLDER: makes the templates of all recipes in recipes/, and their pool set "Pool/Effects"."""
import importlib
import itertools
import json
import math
import pathlib
import sys

from baking import write
from effects import kit

HERE = pathlib.Path(__file__).parent
PRELOADED = 1  # objects created before a level is shown; the others are created while it opens
LIMIT = 200


def linked(node, ids):
    """Returns a copy in which every CompactParticleSystem refers to its config members."""
    node = dict(node)
    if "CompactParticleSystem" in node:
        own = node.setdefault("id", f"system{next(ids)}")
        records = [f"#{own}:{member}" for member in node if member.startswith("CompactParticleSystem_")]
        node["CompactParticleSystem"] = {**node["CompactParticleSystem"], "configs": records}
    if "children" in node:
        node["children"] = [linked(child, ids) for child in node["children"]]
    return node


def length(node):
    """Returns the seconds until the last particle has died. Returns infinity if the object has anything but particles, or if
    these never stop."""
    if node.keys() & {"Image", "SkeletonImage", "ParticleSystem", "template"}:
        return math.inf
    own = 0
    if main := node.get("CompactParticleSystem_MainConfig"):
        own = math.inf if main["loop"] else main["startDelay"][-1] + main["duration"] + main["startLifetime"][-1]
    return max([own, *map(length, node.get("children", []))])


def main(folder):
    for file in sorted((HERE / "recipes").glob("*.py")):
        importlib.import_module("effects.recipes." + file.stem)
    items = []
    for name, (root, ready) in kit.TEMPLATES.items():
        if 0 < length(root) < math.inf:
            root = {**root, "EffectLength": {"Seconds": round(length(root), 2)}}
        kit.FILES[f"Puzzle/Effects/{name}.prefab"] = linked(root, itertools.count())
        items.append({"prefabTransform": "Puzzle/Effects/" + name, "instancesToPreload": min(ready, PRELOADED),
                      "instancesWant": ready, "allowInstantiateMore": True, "itemHardLimit": LIMIT})
    kit.FILES["Pool/Effects.prefab"] = {"name": "Effects", "PoolBossEx": {"tag": "Effects", "NeedPrepareCount": True, "poolItems": items}}
    for path, content in kit.FILES.items():
        write(folder / "Resources" / path, json.dumps(content, indent=1))


main(pathlib.Path(sys.argv[1]))
